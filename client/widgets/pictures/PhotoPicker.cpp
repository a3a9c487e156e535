/*
 * Gets a picture from the camera or the player's album, makes a PNG of it and uploads that under a
 * number from the server. Both sources run through choose, which handles permissions, web
 * addresses and failures, and leaves reading and scaling to the background. An empty file means
 * there is nothing to send. send asks for the number first, because the upload needs it.
 */
#include "client/widgets/pictures/PhotoPicker.h"

#include <string>
#include <utility>

#include "client/app/log/MYLOG.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "client/widgets/pictures/PictureFolderWindow.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/text/TextBytes.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/ForeignPicture.h"
#include "engine/device/PhotoKits.h"
#include "engine/loop/Background.h"
#include "engine/web/Web.h"
#include "messages/character/Photos.h"

namespace game {
namespace {

using File = std::vector<uint8_t>;

// The camera or the player's pictures cover the game: it does not count as left.
class ElsewhereForAWhile {
public:
    ElsewhereForAWhile() { set(true); }
    ~ElsewhereForAWhile() { set(false); }

private:
    static void set(bool isElsewhere) {
        if (Session::instance()) Session::instance()->SwitchingApp = isElsewhere;
    }
};

Task<PickedFile> waitFor(Task<PickedFile> choice) {
    // Lives in the coroutine's frame until the choice is made; its destructor clears the flag even
    // if the wait throws.
    const ElsewhereForAWhile elsewhere;
    co_return co_await std::move(choice);
}

// Once the message is answered, ShouldAsk leads to the permission request and any other value to
// the settings page.
void askFor(Permission permission, void (*askPermission)()) {
    const bool mayAsk = permission == Permission::ShouldAsk;
    MessageWindow::ShowOk("license.reqpermission", [=](MessageWindowResultType) {
        mayAsk ? askPermission() : SettingsPage::get().open();
    });
}

// Scales the picture and makes the file that is sent.
File makePhoto(Picture picture) {
    return PhotoWidget::scaleTexture(picture.fitted(4 * PhotoWidget::photoSize)).toPng();
}
File photoFrom(File file) {
    return makePhoto(Picture::read(file));
}
File photoOf(std::string file) {
    return makePhoto(readForeignPicture(textBytes(file)));
}

bool isInTheWeb(const std::string& path) {
    // The search covers the whole path, so an address behind some prefix counts as well.
    return path.find("http://") != path.npos || path.find("https://") != path.npos;
}

Task<File> LoadFromWWW(std::string path) {
    constexpr std::size_t largestFile = 16 * 1024 * 1024; // bytes
    const WebReply reply = co_await Web::send({.url = path, .timeout = 30'000, .maxReply = largestFile});
    // Thrown so that choose treats a failed download like an unreadable picture: a log entry, a
    // toast and an empty file.
    if (!reply.error.empty()) throw InvalidOperationException(reply.error);
    co_return co_await inBackground(photoOf, reply.body);
}

// askPermission is a plain function pointer, so the lambdas given for it cannot capture anything.
struct Source {
    const char* deniedToast;
    const char* noPictureToast; // for a file that is none
    void (*askPermission)();
};

Task<File> choose(Task<PickedFile> choice, Source source) {
    // Names the toast for the step under way. It changes before a step that fails for another
    // reason, and the catch shows whichever is current.
    const char* problem = "license.imagefail";
    try {
        const PickedFile picked = co_await waitFor(std::move(choice));
        // Denied gets this toast as well as the message below; other missing permissions get the
        // message alone.
        if (picked.permission == Permission::Denied) Toast::ShowMsg(Toast::Key(source.deniedToast));
        if (picked.permission != Permission::Granted) {
            askFor(picked.permission, source.askPermission);
            co_return File();
        }
        if (picked.path.empty()) co_return File(); // he has thought better of it
        if (isInTheWeb(picked.path)) {
            problem = "license.imagefail2";
            co_return co_await LoadFromWWW(picked.path);
        }
        File file =
            co_await inBackground([](std::string path) { return FileUtil::readBytes(path); }, picked.path);
        // An empty file keeps the general message. With bytes at hand, a failure from here on is
        // put down to their being no picture.
        if (!file.empty()) problem = source.noPictureToast;
        co_return co_await inBackground(photoFrom, std::move(file));
    } catch (const std::exception& e) {
        MYLOG::Log("photo", "{0}", e.what());
        Toast::ShowMsg(Toast::Key(problem));
    }
    co_return File();
}

Task<uint64_t> askForNumber(BuildStage stage) {
    NetMsg::RegisterPhoto request;
    request.stage = toText(stage);
    // Both callbacks hold a copy, and either one ends the wait: the reply with its uid, an error
    // with 0.
    const Answer<uint64_t> number;
    NetMsgExtension::Request(
        request, [number](const NetMsg::RegisterPhoto::Result& reply) { number(reply.uid); },
        [number](const ReqError&) { number(0); }, 10'000);
    co_return co_await number;
}

} // namespace

Task<File> PhotoPicker::fromCamera() {
    return choose(PhotoCamera::get().takePicture(), {"license.camerapermission", "license.imagefail2",
                                                     [] { PhotoCamera::get().askPermission(); }});
}
Task<File> PhotoPicker::fromAlbum() {
    return choose(PictureFolderWindow::pick(),
                  {"license.gallerypermission", "license.imagefail", [] { Gallery::get().askPermission(); }});
}

Task<uint64_t> PhotoPicker::send(File file, BuildStage stage) {
    const uint64_t uid = co_await askForNumber(stage);
    bool isSent = false;
    // 0 stands for a failed request, so nothing is uploaded then.
    if (uid != 0) {
        co_await TextureUpDownLoader::UploadBuf(TextureUpDownLoader::uploadUrl(), std::move(file), uid,
                                                [&](bool) { isSent = true; });
    }
    co_return isSent ? uid : 0;
}

} // namespace game
