#pragma once

#include "client/ui/lists/IView.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/ui/windows/Parts.h"
#include "data/abilities/AttributeType.h"

namespace game {

// A kind of damage; a tap chooses it.
class SkillDefaultAttackAttrListItem : public Component, public IView<AttributeType> {
public:
    Ref<Image> icon;
    Ref<Label> text;
    Ref<SceneObject> selected, current; // chosen here, and what he has now

    void Set(const AttributeType& type, bool force) override;
    COMPONENT
};

// The player chooses the kind of damage that his hero's plain attack does, for a price.
class SkillDefaultAttackAttrWidget : public WidgetWindow {
public:
    Ref<SmartGrid> grid;
    Ref<PriceLabel> price;
    Ref<Button> Btn_Confirm;

    void Set(); // shows what the hero has
    void SetSelected(AttributeType type);
    void OnConfirm();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    AttributeType selected_{-1};
};

} // namespace game
