import type { ExpoConfig } from 'expo/config';
import { AndroidConfig, CodeGenerator, withAndroidManifest, withMainActivity } from 'expo/config-plugins';
import { version } from './package.json';

const BACKGROUND = '#070B0F';

const [major = 0, minor = 0, patch = 0] = version.split('.').map(Number);

const config: ExpoConfig = {
  name: 'Ivro',
  slug: 'ivro',
  scheme: 'ivro',
  platforms: ['android', 'web'],
  orientation: 'default',
  userInterfaceStyle: 'dark',
  backgroundColor: BACKGROUND,
  icon: './assets/icon.png',
  android: {
    package: 'app.ivro',
    // Follows the version: Android refuses to install a lower code over a higher one.
    versionCode: major * 1_000_000 + minor * 1000 + patch,
    // The secret store's keys never leave the phone: a restored database would have no credentials.
    allowBackup: false,
    adaptiveIcon: {
      foregroundImage: './assets/adaptive-icon.png',
      backgroundImage: './assets/adaptive-background.png',
      monochromeImage: './assets/monochrome-icon.png',
      backgroundColor: BACKGROUND,
    },
    // Without one of them, Android may hold a kick-off alert back until the match has begun. From Android 14 on
    // only the second is granted at install; Android 12 only knows the first.
    permissions: ['android.permission.SCHEDULE_EXACT_ALARM', 'android.permission.USE_EXACT_ALARM'],
    // Asked for by the project template or by libraries, for things Ivro doesn't do.
    blockedPermissions: [
      'android.permission.ACCESS_FINE_LOCATION',
      'android.permission.RECORD_AUDIO',
      'android.permission.WRITE_SETTINGS',
      'android.permission.READ_CALENDAR',
      'android.permission.WRITE_CALENDAR',
      'android.permission.ACCESS_WIFI_STATE',
      'android.permission.USE_BIOMETRIC',
      'android.permission.USE_FINGERPRINT',
      'android.permission.READ_EXTERNAL_STORAGE',
      'android.permission.WRITE_EXTERNAL_STORAGE',
      'android.permission.SYSTEM_ALERT_WINDOW',
    ],
  },
  experiments: { reactCompiler: true },
  web: { output: 'single', favicon: './assets/favicon.png' },
  plugins: [
    // The router's own list of routes would open outside the root layout, and so stop the app.
    // The browser gets every screen at once, as the phone does: none is fetched when it is opened.
    ['expo-router', { sitemap: false, asyncRoutes: false }],
    ['expo-video', { supportsBackgroundPlayback: true, supportsPictureInPicture: true }],
    ['expo-notifications', { icon: './assets/notification-icon.png' }],
    ['expo-splash-screen', { image: './assets/splash.png', imageWidth: 160, backgroundColor: BACKGROUND }],
    // Left to itself, the plugin builds with whatever Cast framework is the newest that day.
    // The expanded controller is the screen that the Cast notification opens.
    [
      'react-native-google-cast',
      { androidPlayServicesCastFrameworkVersion: '22.1.0', expandedController: true },
    ],
    [
      'expo-build-properties',
      {
        android: {
          // Most television sources speak plain http.
          usesCleartextTraffic: true,
          // Named in the manifest only, it would be removed from release builds, and casting with it.
          extraProguardRules: '-keep class com.reactnative.googlecast.GoogleCastOptionsProvider { *; }',
        },
      },
    ],
  ],
  extra: { aiPreset: { url: process.env.AI_PRESET_URL ?? '', key: process.env.AI_PRESET_KEY ?? '' } },
};

const configured = withAndroidManifest(config, (manifest) => {
  const { $: attributes } = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest.modResults);
  // On a phone in Arabic or Hebrew, Android would mirror the guide and the film's bar, which go by the left edge.
  attributes['android:supportsRtl'] = 'false';
  // A library's manifest may say otherwise.
  attributes['tools:replace'] = 'android:supportsRtl';
  // At a change that isn't listed, Android rebuilds the window, and the film ends. This one comes with each
  // keyboard or gamepad that connects or falls asleep.
  const { $: activity } = AndroidConfig.Manifest.getMainActivityOrThrow(manifest.modResults);
  activity['android:configChanges'] += '|navigation';
  return manifest;
});

/** What is added to the generated activity, each after the line that matches its anchor. */
const ACTIVITY_ADDITIONS = [
  {
    tag: 'ivro-imports',
    anchor: /^import android\.os\.Bundle/,
    newSrc: `\
import android.app.PictureInPictureParams
import android.content.Intent
import android.content.pm.PackageManager
import expo.modules.quickactions.ExpoQuickActionsModule
import expo.modules.quickactions.QuickActionsSingleton
import expo.modules.video.PictureInPictureHelperFragment
import expo.modules.video.managers.VideoManager`,
  },
  {
    tag: 'ivro-leave',
    anchor: /^class MainActivity /,
    newSrc: `\
  // Before Android 12, the window itself has to ask for picture in picture. Asking on a phone without it may stop the
  // app, and so does reading its state before there is a player.
  override fun onUserLeaveHint() {
    super.onUserLeaveHint()
    if (Build.VERSION.SDK_INT !in Build.VERSION_CODES.O..Build.VERSION_CODES.R) return
    if (!packageManager.hasSystemFeature(PackageManager.FEATURE_PICTURE_IN_PICTURE)) return
    // The video module only follows the first window. The small window of a later one would show the whole app, and
    // closing it wouldn't stop the film.
    if (supportFragmentManager.fragments.none { it is PictureInPictureHelperFragment }) return
    if (VideoManager.hasRegisteredPlayers() && VideoManager.pictureInPicture.autoEnterPiP) {
      enterPictureInPictureMode(PictureInPictureParams.Builder().build())
    }
  }
`,
  },
  {
    tag: 'ivro-new-intent',
    anchor: /^class MainActivity /,
    newSrc: `\
  // React Native drops a new intent while no script runs. The scripts read it here once they have started.
  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    QuickActionsSingleton.launchAction = ExpoQuickActionsModule.convertShortcutIntent(intent)
    super.onNewIntent(intent)
  }
`,
  },
  {
    tag: 'ivro-old-intent',
    anchor: /override fun onCreate\(/,
    newSrc: `\
    // Android rebuilds the window with the intent that first opened it, which was followed back then.
    val isFromHistory = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isFromHistory) setIntent(Intent(Intent.ACTION_MAIN))`,
  },
  {
    tag: 'ivro-back',
    anchor: /override fun invokeDefaultOnBackPressed\(/,
    newSrc: `\
      // Android closes a window that a link or a notification opened, but keeps the process, where picture in
      // picture and the quick actions only work with the first window.
      if (moveTaskToBack(false)) return`,
  },
];

export default withMainActivity(configured, (activity) => {
  for (const addition of ACTIVITY_ADDITIONS) {
    const src = activity.modResults.contents;
    const { contents } = CodeGenerator.mergeContents({ ...addition, src, offset: 1, comment: '//' });
    activity.modResults.contents = contents;
  }
  return activity;
});
