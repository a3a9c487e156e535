/*
 * Lets the player take or choose a picture, uploads it and keeps both its id and a texture of it.
 * It works as a page of the registration, opened through onOpen, and as a panel with a close
 * button, opened through Show with a callback for the new id. Both share choose, which blocks the
 * buttons during an upload, and in the registration checkNext holds the player back until it is
 * done.
 */
#include "client/social/cards/RegisterLicense_Photo.h"

#include <utility>

#include "client/ui/toasts/Hint.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "client/widgets/pictures/PhotoPicker.h"
#include "core/settings/BuildSetting.h"
#include "engine/device/PhotoKits.h"
#include "records/guild/AvatarGuildSchema.h"

namespace game {

AUTHORED(RegisterLicense_Photo, RegisterLicenseStep, Btn_Camera, Btn_SelectPicture, optional(Btn_Close),
         uploading, photo)

void RegisterLicense_Photo::onCreate() {
    EngineHelper::setActive(Btn_Camera, PhotoCamera::get().isThere());
    onClick(Btn_Camera, [this] { OnCameraButton(); });
    onClick(Btn_SelectPicture, [this] { OnGalleryButton(); });
    if (Btn_Close) { // else it is a page
        const auto close = [this] { object()->setActive(false); };
        onClick(Btn_Close, close);
        InnerPanel::on(this, close);
    }
    // Brings the upload sign and the buttons in line with the flag, whatever state they were
    // authored in.
    setBusy(isBusy_);
}

void RegisterLicense_Photo::showCurrent() {
    photo->Set(Session::instance()->getAvatarGuild().get());
}

void RegisterLicense_Photo::Show(std::function<void(uint64_t)> onChangedPhoto) {
    // Stays in place for each later pick until the next Show replaces it, so it may be called
    // several times.
    onChangePhotoUid = std::move(onChangedPhoto);
    object()->setActive(true);
    showCurrent();
}

void RegisterLicense_Photo::onOpen() {
    showCurrent();
    // Comes second, so that a picture picked earlier is laid over the character's present photo.
    photo->SetTex(tex());
}

bool RegisterLicense_Photo::checkNext() {
    if (isBusy_) Toast::ShowMsg(hint("uploadphoto.wait"));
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
    startForLife(choose(PhotoPicker::fromCamera()));
}
void RegisterLicense_Photo::OnGalleryButton() {
    startForLife(choose(PhotoPicker::fromAlbum()));
}

// The task is taken by value, so it lives in the coroutine's own frame while that waits.
Routine RegisterLicense_Photo::choose(Task<std::vector<uint8_t>> choice) {
    const std::vector<uint8_t> file = co_await std::move(choice);
    // An empty file means there is nothing to send. The flag is tested after the wait, because
    // another choice may have begun its upload meanwhile.
    if (file.empty() || isBusy_) co_return;
    setBusy(true);
    const uint64_t uid = co_await PhotoPicker::send(file, BuildSetting::runtimeStage());
    setBusy(false);
    // An id of 0 stands for a failed upload; the earlier id and texture are then kept.
    uid != 0 ? onUidChanged(uid, file) : onUploadFailed();
}

void RegisterLicense_Photo::onUploadFailed() {
    Toast::ShowMsg(Toast::Key("uploadphoto.failed"));
}

void RegisterLicense_Photo::onUidChanged(uint64_t uid, const std::vector<uint8_t>& file) {
    photoUid = uid;
    tex_ = std::make_unique<Texture>(Picture::read(file));
    photo->SetTex(tex());
    // Called last: the receiver may refuse the picture and call showCurrent, which must not be
    // overdrawn afterwards. Without a receiver, as on the page, the id just waits in photoUid.
    if (onChangePhotoUid) onChangePhotoUid(uid);
}

} // namespace game
