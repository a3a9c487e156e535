#pragma once

#include <memory>

#include "client/ui/windows/Parts.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "records/social/LicenseInfo.h"

namespace game {

class AvatarGuildSchema;

// The profile card of a character: what its player tells of himself.
class LicenseWidget : public WidgetBase {
public:
    Ref<SceneObject> registered, notregistered; // one of them is shown
    Ref<HeroPortraitWidget> portrait;
    Ref<Label> tmp_name, tmp_uniqueId, tmp_age, tmp_area;
    Ref<SmartGrid> prefGrid; // what he likes

    // Null for a character without a card.
    void Set(const AvatarGuildSchema& avatar, std::shared_ptr<const LicenseInfo> license);
    static std::string buildAge(int32_t index); // of a range: "16~20"
    COMPONENT
};

// Something that players may like.
class LicensePref : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_name;

    void Set(int32_t id); // one without a row has no picture
    COMPONENT
};

} // namespace game
