#pragma once

#include <functional>
#include <memory>

#include "client/ui/windows/Parts.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "records/social/LicenseInfo.h"

namespace game {

class PriceLabel;
class RegisterLicense_Photo;

// The profile card of a character: what its player tells of himself. On his own he changes the photo, and
// writes it as long as it is not registered.
class LicenseWidget : public WidgetBase {
public:
    Ref<SceneObject> registered, notregistered; // one of them is shown
    Ref<AvatarWidget> avatar;
    Ref<Label> tmp_uniqueId, tmp_age, tmp_area;
    Ref<SmartGrid> prefGrid; // what he likes

    // --- Each may be absent ---
    Ref<Label> tmp_charm, tmp_matching; // nobody knows them yet
    Ref<Button> btn_CreateLicense, btn_ChangePhoto;
    Ref<PriceLabel> changePhotoPrice;
    Ref<RegisterLicense_Photo> registPhoto; // the panel for another photo

    // Null for a character without a card.
    void Set(std::shared_ptr<AvatarGuildSchema> avatar, std::shared_ptr<const LicenseInfo> license);

    void DoInvalidate() override;
    void onCreate() override;
    void onDisable() override; // the panel closes
    COMPONENT

private:
    void OnCreateLicense();
    void openChangePhoto();
    void openChangePhotoSub();
    void askPrice(std::function<void(bool pays)> answered);
    void setPhoto(uint64_t uid);
    void refreshAvatar();

    std::shared_ptr<AvatarGuildSchema> avatarInfo_;
    std::shared_ptr<const LicenseInfo> license_;
};

} // namespace game
