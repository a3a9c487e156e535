/*
 * Shows what a pet brought back from its search: gold, equipment and materials. Set stores the
 * reward, fills the fixed parts and then has the grid ask for its cells through the second Set.
 * The reward must therefore be stored before anything counts or draws it. A tap on the window
 * closes it.
 */
#include "client/skills/pets/PetSearchResultWidget.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Window.h"
#include "data/pets/PetData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(PetSearchResultWidget, WidgetWindow, optional(imgPetIcon), within(goldReward, gold),
         rows<ItemIconWidget>(itemGrid), success, empty)

using EngineHelper::setActive;

void PetSearchResultWidget::onCreate() {
    onClick(object(), [this] { Close(); });
}

// The reward must not be null, as it is read at once.
void PetSearchResultWidget::Set(std::shared_ptr<RewardInfo> reward, const PetSchema& pet) {
    _reward = std::move(reward);
    const int64_t found = _reward->points->Get(RewardType::Gold);
    if (setActive(goldReward, found > 0)) GUIHelper::setInt(gold, found, true);
    setActive(success, count() > 0);
    setActive(empty, count() == 0);
    const PetData* const row = pet.data();
    GUIHelper::setSprite(imgPetIcon, row ? row->icon : TexturePath());
    object()->toLast();
    Show(true);
    itemGrid->SetData(this, true);
    SoundPlayer::PlaySfx("pet_venture_success");
}

// Gold is not counted, so a search that brought gold alone shows both the amount and the empty
// notice.
int32_t PetSearchResultWidget::count() const {
    return static_cast<int32_t>(_reward->items->size() + _reward->materials->size());
}
// Equipment comes first, then materials. With 2 items and 3 materials, cell 3 shows materials[1],
// and cell 5 is hidden.
void PetSearchResultWidget::Set(int32_t idx, SceneObject& obj, bool force) {
    auto* const icon = obj.get<ItemIconWidget>();
    obj.setActive(idx < count());
    if (!icon || idx >= count()) return;
    const auto items = static_cast<int32_t>(_reward->items->size());
    if (idx < items) return icon->Set(_reward->items[idx], force);
    icon->Set(_reward->materials[idx - items], -1, force);
}

} // namespace game
