#include "client/social/cards/RegisterLicense_Photo.h"

#include <utility>

#include "client/app/log/MYLOG.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "client/widgets/pictures/PictureFolderWindow.h"
#include "client/widgets/pictures/TextureUpDownLoader.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "core/tools/FileUtil.h"
#include "engine/assets/ForeignPicture.h"
#include "engine/loop/Background.h"
#include "engine/web/Web.h"
#include "messages/character/Photos.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(RegisterLicense_Photo, RegisterLicenseStep, Btn_Camera, Btn_SelectPicture, optional(Btn_Close),
         uploading, photo)

void RegisterLicense_Photo::onCreate() {
    EngineHelper::setActive(Btn_Camera, PhotoCamera::get().isThere());
    onClick(Btn_Camera, [this] { OnCameraButton(); });
    onClick(Btn_SelectPicture, [this] { OnGalleryButton(); });
    onClick(Btn_Close, [this] { object()->setActive(false); });
    setBusy(isBusy_);
}

void RegisterLicense_Photo::showCurrent() {
    photo->Set(Session::instance()->getAvatarGuild().get());
}

void RegisterLicense_Photo::Show(std::function<void(uint64_t)> onChangedPhoto) {
    onChangePhotoUid = std::move(onChangedPhoto);
    object()->setActive(true);
    showCurrent();
}

void RegisterLicense_Photo::onOpen() {
    showCurrent();
    photo->SetTex(tex());
}

bool RegisterLicense_Photo::checkNext() {
    if (isBusy_) Toast::ShowMsg(Toast::Key("uploadphoto.wait"));
    return !isBusy_;
}

void RegisterLicense_Photo::setBusy(bool isBusy) {
    isBusy_ = isBusy;
    uploading->setActive(isBusy);
    for (Button* const each : {Btn_Camera.get(), Btn_SelectPicture.get()})
        GUIHelper::SetInteractable(each, !isBusy);
}

// --- The picture ---

void RegisterLicense_Photo::OnCameraButton() {
    const Source camera{"license.camerapermission", [] { PhotoCamera::get().askPermission(); }};
    startForLife(choose(PhotoCamera::get().takePicture(), camera));
}
void RegisterLicense_Photo::OnGalleryButton() {
    const Source gallery{"license.gallerypermission", [] { Gallery::get().askPermission(); }};
    startForLife(choose(PictureFolderWindow::pick(), gallery));
}

namespace {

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
    const ElsewhereForAWhile elsewhere;
    co_return co_await std::move(choice);
}

void askFor(Permission permission, void (*askPermission)()) {
    const bool mayAsk = permission == Permission::ShouldAsk;
    MessageWindow::ShowOk("license.reqpermission", [=](MessageWindowResultType) {
        mayAsk ? askPermission() : SettingsPage::get().open();
    });
}

// As it is sent.
std::vector<uint8_t> makePhoto(Picture picture) {
    return PhotoWidget::scaleTexture(picture.fitted(4 * PhotoWidget::photoSize)).toPng();
}
std::vector<uint8_t> photoFrom(std::string path) {
    return makePhoto(Picture::read(FileUtil::readBytes(path)));
}
std::vector<uint8_t> photoOf(std::string file) {
    return makePhoto(readForeignPicture({reinterpret_cast<const uint8_t*>(file.data()), file.size()}));
}

bool isWebAddress(const std::string& path) {
    return path.find("http://") != path.npos || path.find("https://") != path.npos;
}

Task<std::vector<uint8_t>> load(std::string path) {
    if (!isWebAddress(path)) co_return co_await inBackground(photoFrom, path);
    constexpr std::size_t largestFile = 16 * 1024 * 1024; // bytes
    const WebReply reply = co_await Web::send({.url = path, .timeout = 30'000, .maxReply = largestFile});
    if (!reply.error.empty()) throw InvalidOperationException(reply.error);
    co_return co_await inBackground(photoOf, reply.body);
}

} // namespace

Routine RegisterLicense_Photo::choose(Task<PickedFile> choice, Source source) {
    bool isWeb = false;
    std::vector<uint8_t> file;
    try {
        const PickedFile picked = co_await waitFor(std::move(choice));
        if (picked.permission == Permission::Denied) Toast::ShowMsg(Toast::Key(source.deniedToast));
        if (picked.permission != Permission::Granted) {
            askFor(picked.permission, source.askPermission);
            co_return;
        }
        if (picked.path.empty() || isBusy_) co_return; // he has thought better of it
        isWeb = isWebAddress(picked.path);
        file = co_await load(picked.path);
    } catch (const std::exception& e) {
        MYLOG::Log("photo", "{0}", e.what());
        Toast::ShowMsg(Toast::Key(isWeb ? "license.imagefail2" : "license.imagefail"));
        co_return;
    }
    co_await send(std::move(file));
}

// --- Sending it ---

static Task<uint64_t> askForNumber() {
    NetMsg::RegisterPhoto request;
    request.stage = toText(BuildSetting::currentSetting().runtimeStage);
    const Answer<uint64_t> number;
    NetMsgExtension::Request(
        request, [number](const NetMsg::RegisterPhoto::Result& reply) { number(reply.uid); },
        [number](const ReqError&) { number(0); }, 10'000);
    co_return co_await number;
}

Routine RegisterLicense_Photo::send(std::vector<uint8_t> file) {
    setBusy(true);
    const uint64_t uid = co_await askForNumber();
    bool isSent = false;
    if (uid != 0) {
        co_await TextureUpDownLoader::UploadBuf(TextureUpDownLoader::uploadUrl(), file, uid,
                                                [&](bool) { isSent = true; });
    }
    setBusy(false);
    isSent ? onUidChanged(uid, file) : onUploadFailed();
}

void RegisterLicense_Photo::onUploadFailed() {
    Toast::ShowMsg(Toast::Key("uploadphoto.failed"));
}

void RegisterLicense_Photo::onUidChanged(uint64_t uid, const std::vector<uint8_t>& file) {
    photoUid = uid;
    tex_ = std::make_unique<Texture>(Picture::read(file));
    photo->SetTex(tex());
    if (onChangePhotoUid) onChangePhotoUid(uid);
}

} // namespace game
