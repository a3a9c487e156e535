/*
 * Reads one kind of points from the session and writes it to the label only when it has changed. A
 * tap tries the store first and falls back to the explanation in the InfoBar above it. The number
 * shown is kept in value_, which tells a first showing from a change.
 */
#include "client/widgets/points/InfoBarItem.h"

#include <utility>

#include "client/net/session/Session.h"
#include "client/net/stores/IStore.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/motion/ScaleTween.h"
#include "client/widgets/points/InfoBar.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(InfoBarItem, Component, valueType, tmp_label)

void InfoBarItem::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnClick(); });
}

// JobPoint and CharacterCrystal have no case here and give 0, the same as a missing character.
int64_t InfoBarItem::getValue(ValueType type) {
    const TeamInfo* const mine = Session::getTeamInfo();
    if (!mine) return 0;
    switch (type) {
        case ValueType::Gold:
            return mine->team.gold;
        case ValueType::Crystal:
            return mine->GetTotalCrystal();
        case ValueType::WarpPoint:
            return mine->team.warppoint;
        case ValueType::Topaz:
            return mine->team.topaz;
        case ValueType::Mileage:
            return mine->userPoints.mileage;
        case ValueType::SkillPoint:
            return mine->getSkillPoint();
        case ValueType::MasteryPoint:
            return mine->getMasteryPoint();
        case ValueType::ArenaPoint:
            return mine->team.arenapoint;
        case ValueType::SkyLight:
            return mine->team.skylight;
        case ValueType::WrappingPaper:
            return mine->getWrappingPaperPoint();
        default:
            return 0;
    }
}

// The starting -1 marks that nothing was shown yet. Going from -1 to 250 writes the text without a
// pulse, 250 to 300 writes and pulses, and 300 to 300 does nothing.
void InfoBarItem::Invalidate() {
    const int64_t before = std::exchange(value_, getValue(valueType));
    if (value_ == before) return;
    GUIHelper::setLong(tmp_label, value_, true);
    if (before != -1) tweenEff();
}
void InfoBarItem::tweenEff() {
    if (tmp_label) ScaleTween::Play(tmp_label->object(), 1.2f, 1, 0.5f, false, EaseValue::Method::EaseInOut);
}

// None means that no store menu belongs to the kind, and OnClick then explains it.
static StoreMenuCategory menuOf(InfoBarItem::ValueType type) {
    switch (type) {
        case InfoBarItem::ValueType::Gold:
            return StoreMenuCategory::Gold;
        case InfoBarItem::ValueType::Crystal:
            return StoreMenuCategory::Crystal;
        case InfoBarItem::ValueType::WarpPoint:
        case InfoBarItem::ValueType::WrappingPaper:
            return StoreMenuCategory::Event;
        default:
            return StoreMenuCategory::None;
    }
}

// A locked store ends the tap without an explanation, while a store that doesn't open leads on to
// it. Topaz, for one, has no menu and is explained at once. Outside an InfoBar there is nobody to
// explain.
void InfoBarItem::OnClick() {
    const StoreMenuCategory menu = menuOf(valueType);
    if (menu != StoreMenuCategory::None) {
        if (ContentLocks::get().isLock(ContentLockType::Store, true)) return;
        if (IStore::get().open(menu, nullptr)) return;
    }
    if (auto* const bar = object()->getInParents<InfoBar>()) bar->ShowDesc(valueType);
}

} // namespace game
