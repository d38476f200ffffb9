package com.parvelo.app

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
  }
}
