#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "client/ui/windows/Parts.h"
#include "core/generic/Enum.h"

namespace game {

class AvatarWidget;
class FamilyData;

namespace NetMsg {
class FamilyMemberInfo;
}

// Who has a place in the family tree, by his name. A tap calls back.
class FamilyIconWidget : public Component {
public:
    Ref<Label> tmp_name;
    std::function<void()> callback;

    void Set(const std::string& name); // none for a place that nobody has
    void onCreate() override;
    COMPONENT
};

// A place in the player's family tree, with what it gives him. The ids are those of FamilyTable's rows, too.
class FamilyTreeIcon : public WidgetBase {
public:
    GAME_NESTED_ENUM(RelationType, Father = 101, Mother, Me, Spouse, Sibling1, Sibling2, Child1, Child2,
                     Child3, Ring)

    RelationType id = RelationType::Me; // from the template
    Ref<FamilyIconWidget> icon;
    Ref<AvatarWidget> avatar;
    Ref<SceneObject> selected;
    Ref<Label> buffTextValue;

    // Looks up who has the place now.
    void Set(std::function<void(FamilyTreeIcon&)> onSelectedCallback);
    void SetSelected(bool on);
    std::shared_ptr<NetMsg::FamilyMemberInfo> GetFamilyMemberInfo() const; // null for nobody
    uint64_t shownId() const; // who is seen there: the player also without a family; 0 for nobody

    // A line for each buff, "---" without one. The row may be null.
    static std::string BuildFamilyBufText(const FamilyData* family);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    std::function<void(FamilyTreeIcon&)> onSelectedCallback_;
};

} // namespace game
