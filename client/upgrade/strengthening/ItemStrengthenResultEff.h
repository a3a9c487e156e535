#pragma once

#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/Parts.h"
#include "data/growth/ItemStrengthenResult.h"
#include "engine/animation/Timeline.h"

namespace game {

class ModelViewer;
class SfxHandle;

// Tells how it went to strengthen an item, over the whole screen. A tap jumps to the end, the next one closes
// it; so does the back key at any time.
class ItemStrengthenResultEff : public WidgetWindow {
public:
    Ref<Timeline> pd; // its messages are "setActive", true or false, and "OnDisolve"
    Ref<SceneObject> resultRoot;
    Ref<SceneObject> successEff, failEff, destroyedEff, damagedEff, downEff;
    Ref<Label> tmp_success, tmp_fail, tmp_destroyed, tmp_damaged, tmp_down;
    Ref<ItemIconWidget> mat0, mat1, icon; // the item before, the stone, the item now
    Ref<ItemAbilityWidget> abilBefore, abilAfter;
    Ref<ModelViewer> modelViewer; // a stage that stays empty; may be absent

    // Plays from the former level to the item as it is now. The routine ends with the timeline, or with the
    // window.
    GlobalRoutine Play(ItemStrengthenResult result, int32_t before, const std::shared_ptr<ItemSchema>& after,
                       ItemType stoneType);
    static const char* soundOf(ItemStrengthenResult result);

    void setActive(bool on); // the timeline's part
    void OnDisolve();        // a destroyed item vanishes

    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; }
    bool Close() override;
    void onFrame() override;
    void onMessage(std::string_view name, const std::any& argument) override;
    COMPONENT

private:
    Routine doPlay(int32_t before, std::shared_ptr<ItemSchema> after, ItemType stoneType);
    void tell(int32_t before, const std::shared_ptr<ItemSchema>& after, ItemType stoneType);

    ItemStrengthenResult result_ = ItemStrengthenResult::Success;
    Ref<SfxHandle> sfxResult_;
    GlobalRoutine routine_;
};

} // namespace game
