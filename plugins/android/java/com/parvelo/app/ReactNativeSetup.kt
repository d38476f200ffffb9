package com.parvelo.app

import android.graphics.Typeface
import com.facebook.react.common.assets.ReactFontManager
import com.facebook.react.internal.featureflags.ReactNativeFeatureFlags
import com.facebook.react.internal.featureflags.ReactNativeNewArchitectureFeatureFlagsDefaults

/** Comes after the loading of React Native, and before anything is drawn. */
object ReactNativeSetup {
  fun complete() {
    NetworkClient.install()

    // Otherwise a view can be looked for in a parent that it has left, and all screens go blank.
    ReactNativeFeatureFlags.dangerouslyForceOverride(
      object : ReactNativeNewArchitectureFeatureFlagsDefaults() {
        override fun fixDifferentiatorParentTagForUnflattenCase() = true
        override fun fixFindShadowNodeByTagRaceCondition() = true
      }
    )

    // React Native measures texts in this font, but draws those without a font in the one of the
    // phone's theme. Where that is wider, the last letter is lost. The stylesheet names this one.
    ReactFontManager.getInstance().addCustomFont("system", Typeface.DEFAULT)
  }
}
