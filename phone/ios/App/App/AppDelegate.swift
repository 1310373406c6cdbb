import UIKit
import Photos
import Capacitor

@UIApplicationMain
class AppDelegate: UIResponder, UIApplicationDelegate {

    func application(_ application: UIApplication, didFinishLaunchingWithOptions launchOptions: [UIApplication.LaunchOptionsKey: Any]?) -> Bool {
        // The native HTTP client would keep replies on disk, with identity numbers and photos. The web view has its own cache.
        URLCache.shared = URLCache(memoryCapacity: 0, diskCapacity: 0, directory: nil)
        return true
    }
}

/// The generated SceneDelegate opens it: see scripts/phone.js.
class MainViewController: CAPBridgeViewController {
    override func capacitorDidLoad() {
        bridge?.registerPluginInstance(AlbumPlugin())
        // A swipe from the left edge goes back a page: the app's pages follow the web view's history.
        webView?.allowsBackForwardNavigationGestures = true
    }
}

/// Saves pictures to the photo album, with add-only permission.
@objc(AlbumPlugin)
class AlbumPlugin: CAPPlugin, CAPBridgedPlugin {
    let identifier = "AlbumPlugin"
    let jsName = "Album"
    let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "save", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "checkPermissions", returnType: CAPPluginReturnPromise)
    ]

    @objc func save(_ call: CAPPluginCall) {
        guard let text = call.getString("picture"), let picture = Data(base64Encoded: text) else {
            call.reject("There is no picture")
            return
        }
        PHPhotoLibrary.requestAuthorization(for: .addOnly) { status in
            guard status == .authorized else {
                call.reject("No permission to add to the album", "refused")
                return
            }
            PHPhotoLibrary.shared().performChanges({
                PHAssetCreationRequest.forAsset().addResource(with: .photo, data: picture, options: nil)
            }, completionHandler: { saved, error in
                if saved {
                    call.resolve()
                } else {
                    call.reject(error?.localizedDescription ?? "The picture was not saved")
                }
            })
        }
    }

    @objc override func checkPermissions(_ call: CAPPluginCall) {
        let status = PHPhotoLibrary.authorizationStatus(for: .addOnly)
        call.resolve(["album": status == .authorized ? "granted" : status == .notDetermined ? "prompt" : "denied"])
    }
}
