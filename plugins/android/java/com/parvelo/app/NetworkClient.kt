package com.parvelo.app

import com.facebook.react.modules.network.OkHttpClientFactory
import com.facebook.react.modules.network.OkHttpClientProvider
import java.util.concurrent.TimeUnit
import okhttp3.Interceptor
import okhttp3.RequestBody
import okio.BufferedSink

/** What the app's requests and pictures go through. By itself, it would wait for ever. */
object NetworkClient {
  fun install() {
    OkHttpClientProvider.setOkHttpClientFactory(
      OkHttpClientFactory {
        OkHttpClientProvider.createClientBuilder()
          // Then the next address of the same host is tried, such as the one without IPv6.
          .connectTimeout(5, TimeUnit.SECONDS)
          .readTimeout(60, TimeUnit.SECONDS)
          // Finds out that a kept connection is dead. On slow mobile data, the answer waits behind
          // large pictures, which would break off if it came too late.
          .pingInterval(30, TimeUnit.SECONDS)
          .addInterceptor(sendOnce)
          .build()
      }
    )
  }

  /** When a kept connection breaks, only what the server would recognise is sent again. */
  private val sendOnce = Interceptor { chain ->
    val request = chain.request()
    val body = request.body
    if (body == null || request.header("Idempotency-Key") != null) {
      chain.proceed(request)
    } else {
      chain.proceed(request.newBuilder().method(request.method, OneShotBody(body)).build())
    }
  }

  private class OneShotBody(private val body: RequestBody) : RequestBody() {
    override fun contentType() = body.contentType()
    override fun contentLength() = body.contentLength()
    override fun isDuplex() = body.isDuplex()
    override fun isOneShot() = true
    override fun writeTo(sink: BufferedSink) = body.writeTo(sink)
  }
}
