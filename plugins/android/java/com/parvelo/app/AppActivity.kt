package com.parvelo.app

import android.content.Intent
import android.os.Build
import android.os.Bundle
import com.facebook.react.ReactActivity
import java.io.File

/** Stands between React Native's activity and the generated one. */
open class AppActivity : ReactActivity() {
  override fun onCreate(savedInstanceState: Bundle?) {
    // Android keeps the link that started the app, and gives it again after ending the process.
    val isFromHistory = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isFromHistory) intent.data = null
    dropUnreadableExtras(intent)

    // Android 12 and 13 hand the splash screen to whoever listens for its end. Its package stops
    // listening when the user leaves the app, and then nobody would ever take it away.
    if (Build.VERSION.SDK_INT in Build.VERSION_CODES.S..Build.VERSION_CODES.TIRAMISU) {
      splashScreen.clearOnExitAnimationListener()
    }

    // The scripts open the screens themselves, and Android could not restore them.
    super.onCreate(null)
  }

  override fun onNewIntent(intent: Intent) {
    dropUnreadableExtras(intent)
    // A link can come before the scripts run, which then look for it here. The app's icon brings
    // none, and must not take away one that they have yet to find.
    if (intent.data != null) setIntent(intent)
    super.onNewIntent(intent)
  }

  override fun onStop() {
    super.onStop()
    // Once something is drawn, the scripts have followed it. Restarted by an update, they would
    // do so again.
    if ((reactDelegate?.reactRootView?.childCount ?: 0) > 0) intent.data = null
  }

  override fun onDestroy() {
    super.onDestroy()
    // Expo says so later. If another activity has taken the place of this one by then, nobody
    // listens, and the photo picker and the camera fail until the app starts again.
    reactHost?.onHostDestroy(this)
  }

  override fun onActivityResult(requestCode: Int, resultCode: Int, data: Intent?) {
    if (data != null) dropUnreadableExtras(data)
    val isFromCropper = data?.hasExtra("CROP_IMAGE_EXTRA_RESULT") == true
    if (isFromCropper && (resultCode == CROPPER_FAILED || !hasCroppedPhoto())) {
      // The picker would look for the cropped photo all the same, and end the app.
      reactHost?.currentReactContext?.emitDeviceEvent("photoNotCropped")
      super.onActivityResult(requestCode, RESULT_CANCELED, null)
    } else {
      super.onActivityResult(requestCode, resultCode, data)
    }
  }

  /**
   * Up to Android 12, a look at the extras reads all of them, and ends the app if another one has put
   * in something of a class of its own. Packages do look at them.
   */
  private fun dropUnreadableExtras(intent: Intent) {
    val reading = runCatching { intent.hasExtra("any") }
    if (reading.isFailure) intent.replaceExtras(null as Bundle?)
  }

  /** On a full phone, the cropper succeeds with a photo that is empty or lacks its end. */
  private fun hasCroppedPhoto(): Boolean {
    val photo = File(cacheDir, "ImagePicker").listFiles()?.maxByOrNull { it.lastModified() }
    // The picker goes on to write it once more.
    return photo != null && photo.length() in 1..cacheDir.usableSpace - MEGABYTE
  }

  private companion object {
    const val CROPPER_FAILED = 204
    const val MEGABYTE = 1024 * 1024
  }
}
