/*
 * Shows one stone with its price, material and levels, and asks the server to complete it, with a
 * keeper item if the player wants. Set stores the stone, and DoInvalidate works everything out
 * anew from the character's state, so the switch and the reply just call it again. usesKeeper
 * decides for both the button's conditions and the request, which keeps them in agreement.
 * DoAllComplete stands apart: it is static and needs no stone selected.
 */
#include "client/collections/stones/BrekStoneDetailWidget.h"

#include <numeric>

#include "client/collections/BrekStoneDescTool.h"
#include "client/collections/parts/PeriodLabels.h"
#include "client/texts/ItemDescTool.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/Asker.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "data/collections/BrekStoneTable.h"
#include "data/parameters/GameParameters.h"
#include "messages/tickets/BrekStones.h"

namespace game {

AUTHORED(BrekStoneDetailWidget, WidgetBase, Btn_Complete, rows<AbilityElementWidget>(abilityGrid), tmp_title,
         tmp_price, tmp_amount, optional(period), optional(remainTime), brekStoneMat, statKeeperWid,
         useStatKeeper)

static ItemType keeper() {
    return Data::LoadedTable<GameParameters>().brekStoneGuardItemType;
}
static int32_t countOf(ItemType type) {
    return mine().inventory.countMaterial(static_cast<int32_t>(type));
}

void BrekStoneDetailWidget::onCreate() {
    onClick(Btn_Complete, [this] { OnComplete(); });
    useStatKeeper->callback = [this](TabMenu& tab) { ToggleuseStatKeeper(tab); };
}
void BrekStoneDetailWidget::ToggleuseStatKeeper(TabMenu& tab) {
    TabMenu::Toggle(tab);
    DoInvalidate();
}

void BrekStoneDetailWidget::Set(const BrekStoneData* data) {
    if (!data) return;
    // Done only for a change of stone; setting the same one again just redraws it.
    if (data != data_) Asker::turnAway(*this);
    data_ = data;
    DoInvalidate();
}

// --- What it shows ---

bool BrekStoneDetailWidget::usesKeeper() const {
    // Filled through the second argument. Starting at 0 makes a stone that yields no level count
    // as level 0.
    int32_t level = 0;
    mine().getBrekStoneValue(data_->id, level);
    // The switch may still be on from another stone; at level 0 it is ignored, and no keeper is
    // required or sent.
    return level > 0 && useStatKeeper->selected();
}

void BrekStoneDetailWidget::offerCompletion() {
    int32_t level = 0;
    mine().getBrekStoneValue(data_->id, level);
    using Checker = ButtonHandler::Checker;
    GUIHelper::SetInteractable(
        useStatKeeper, Checker(level > 0, Toast::KeyWithParam2("BrekStoneWindow", "keeper.noneed",
                                                               {ItemDescTool::BuildName(keeper(), true)})));
    // Asks for a stone that is not yet perfect, one piece of its material, the gold and, if it is
    // used, one keeper. Checker(true) adds no condition; it gives the other branch the same type.
    GUIHelper::SetInteractable(Btn_Complete, Checker(!mine().isBrekStonePerfect(*data_)),
                               Checker(data_->materialType, 1), needGold(data_->price),
                               usesKeeper() ? Checker(keeper(), 1) : Checker(true));
}

void BrekStoneDetailWidget::showLevels() {
    int32_t reached = 0;
    // The level alone cannot tell a stone that is not there from one at the first level, since
    // reached may be 0 for both. The result decides whether a line is marked.
    const bool isComplete = mine().getBrekStoneValue(data_->id, reached);
    std::vector<int32_t> levels(data_->buffs.size());
    // The rows get indexes, not buffs, because each has to compare its level with the reached one:
    // 3 buffs give 0, 1, 2.
    std::iota(levels.begin(), levels.end(), 0);
    abilityGrid->SetData<AbilityElementWidget>(levels, [this, race = mine().raceType(), reached, isComplete](
                                                           const int32_t level, AbilityElementWidget& line) {
        const BrekStoneBuff& buff = data_->buffs[static_cast<std::size_t>(level)];
        line.Set(race, buff.abilityType, buff.amount);
        EngineHelper::setActive(line.selected, isComplete && level == reached);
    });
}

void BrekStoneDetailWidget::DoInvalidate() {
    // offerCompletion, showLevels and usesKeeper use data_ unchecked and rely on this test;
    // OnComplete makes its own.
    if (!data_ || !Session::getTeamInfo()) return;
    offerCompletion();
    showLevels();
    GUIHelper::setInt(tmp_price, data_->price, true);
    GUIHelper::setFormat(tmp_amount, "BrekStoneWindow", "BrekStoneAmount", countOf(data_->materialType));
    GUIHelper::setText(tmp_title, BrekStoneDescTool::BuildName(data_->id));
    brekStoneMat->Set(*data_);
    statKeeperWid->Set(keeper(), countOf(keeper()), false);
    PeriodLabels::show(period, remainTime, *data_, mine().getBrekStoneEndTime(data_->id));
}

// --- What the player does ---

void BrekStoneDetailWidget::OnComplete() {
    if (!data_ || ContentLocks::get().isLock(ContentLockType::BrekStone, true)) return;
    NetMsg::BrekStoneComplete request;
    request.brekStoneId = data_->id;
    // Worked out when the button is pressed, from the present level and switch, not from what was
    // last drawn.
    request.useGuard = usesKeeper();
    ask(this, request, [this](const NetMsg::BrekStoneComplete::Result&) {
        // Redraws with the changed state first, then returns the routine of the effect.
        DoInvalidate();
        return GlobalRoutine::Get(this, obtaining());
    });
}

// The player can go on once the effect has begun.
Routine BrekStoneDetailWidget::obtaining() {
    brekStoneMat->setObtained();
    // A fixed wait of 0.3 seconds, whatever the length of the effect.
    co_await seconds(0.3f);
}

// The caller passes the last result back as previous to walk through the levels. With 3 levels, -1
// leads to 0, then 1, 2, and back to -1.
int32_t BrekStoneDetailWidget::DoAllComplete(int32_t previous) {
    const BrekStoneTable& stones = Data::LoadedTable<BrekStoneTable>();
    // The first stone's number of levels stands for all, so the stones need equally many. An empty
    // table gives 0, and the index is then -1 for any previous from -1 up.
    const auto levels = stones.Count() == 0 ? 0 : std::ssize((*stones.GetAll().begin())->buffs);
    NetMsg::AllBrekStoneComplete request;
    request.abilityIdx = previous + 1 < levels ? previous + 1 : -1;
    NetMsgExtension::RequestWithLock(
        request, [](const NetMsg::AllBrekStoneComplete::Result&) { WindowManager::Invalidate(); });
    // Returned without waiting for the reply, so the caller's index moves on even if the request
    // fails.
    return request.abilityIdx;
}

} // namespace game
