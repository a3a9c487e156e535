#pragma once

#include <memory>
#include <utility>

#include "client/social/cards/RegisterLicenseSteps.h"

namespace game {

class AvatarGuildSchema;
class LicenseInfo;
class RegisterLicense_Photo;
class TeamInfo;

// The player writes his profile card, one question after the other.
class RegisterLicenseWindow : public WidgetWindow {
public:
    using Step = RegisterLicenseStep;

    Ref<RegisterLicense_Gender> gender;
    Ref<RegisterLicense_Age> age;
    Ref<RegisterLicense_Nation> nation;
    Ref<RegisterLicense_Address> address;
    Ref<RegisterLicense_Photo> photo;
    Ref<RegisterLicense_Prefs> prefs;
    Ref<RegisterLicense_Check> check;
    Ref<Label> tmp_step; // "2 / 7"

    Step* GetCurrentStep() const { return steps_[curstep_]; }
    // The card as it would be now, without a photo.
    std::pair<std::shared_ptr<AvatarGuildSchema>, std::shared_ptr<LicenseInfo>> makeTempLicenseInfo(
        const TeamInfo& team) const;

    void OnNext(); // stays while something is missing
    void OnPrev();
    void OnCirfirm(); // has the card made

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void goTo(std::size_t step);

    std::vector<Ref<Step>> steps_; // in their order
    std::size_t curstep_ = 0;
};

} // namespace game
