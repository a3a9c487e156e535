/*
 * Runs the list windows for achievements and daily missions with one common base, whose two
 * subclasses differ just in the Kind they return. Show picks a category and hands it to
 * selectCategory, which clears the chosen entry and redraws. Each redraw groups and sorts the
 * table's rows again, then fills the tabs, the list and the detailed panel from the selected
 * category and the chosen entry. A click on a line or a tab changes one of these two and redraws,
 * as does news from AchievementManager.
 */
#include "client/events/achievements/AchievementWindow.h"

#include <algorithm>

#include "client/events/achievements/AchievementListItem.h"
#include "client/inventory/rewards/SimpleRewardWindow.h"
#include "client/news/AchievementManager.h"
#include "client/news/AchievementStand.h"
#include "client/news/IngamePushManager.h"
#include "client/news/NotifierManager.h"
#include "client/news/badges/AchievementNotifierWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(AchievementTab, TabMenu)
AUTHORED(AchievementWindowBase, WidgetWindow, rows<AchievementTab>(tabGrid),
         rows<AchievementListItem>(achievementGrid), selected, Btn_ReceiveAll)
AUTHORED(AchievementWindow, AchievementWindowBase)
AUTHORED(DailyMissionWindow, AchievementWindowBase)

const AchievementWindowBase::Kind& AchievementWindow::kind() const {
    // Static, because the caller gets a reference that has to outlive this call.
    static constexpr Kind it{AchievementType::Achievement, PushType::Achievement_Complete,
                             NotifyType::Achievement, "achievement.rewardall"};
    return it;
}
const AchievementWindowBase::Kind& DailyMissionWindow::kind() const {
    static constexpr Kind it{AchievementType::DailyMission, PushType::Mission_Complete, NotifyType::Mission,
                             "mission.rewardall"};
    return it;
}

void AchievementWindowBase::onCreate() {
    onClick(
        Btn_ReceiveAll, [this] { OnReceiveAll(); }, "achieve_reward");
}
void AchievementWindowBase::onEnable() {
    listen(AchievementManager::onUpdated, [this] { Invalidate(); });
}

// --- Which there are ---

// Sorts entries whose reward waits first, then those that are under way, and last those that are done.
static int32_t orderOf(const AchievementData* data) {
    // The ranks run from -1 to 2, and entries already begun come before untouched ones. Only a
    // waiting reward may have a negative rank, since checkRewardAble tests for just that.
    const AchievementStand stand = AchievementStand::of(*data);
    if (stand.isCompletable) return -1;
    if (stand.isCompleted) return 2;
    return stand.isBegun ? 0 : 1;
}

const AchievementWindowBase::Rows& AchievementWindowBase::getAllList() const {
    const AchievementTable& table = *Data::AchievementTable();
    return kind().type == AchievementType::Achievement ? table.getAchievementList() : table.getDailyMission();
}

void AchievementWindowBase::refreshList() {
    tables_.clear();
    categories_.clear();
    for (const AchievementData* const row : getAllList()) {
        if (row->category == AchievementCategory::None) continue;
        // This test has to come before the next line, which creates the key: the other way round
        // no category would ever be listed. The tabs thus stand in the order in which the table
        // first names their categories.
        if (!tables_.contains(row->category)) categories_.push_back(row->category);
        tables_[row->category].push_back(row);
    }
    // A stable sort keeps the table's order among entries of equal rank. Rows with the ranks 1,
    // -1, 2, 0 end up as -1, 0, 1, 2.
    for (auto& [category, rows] : tables_) std::ranges::stable_sort(rows, {}, orderOf);
}

// The task with the lowest id whose reward waits; null for none.
template <class Rows>
static const AchievementData* firstWaiting(const Rows& rows) {
    for (const auto& [id, row] : rows.infos) {
        const AchievementData* const data = Data::AchievementTable()->Get(id);
        // The ids come from the player's record, so one that the table does not know is passed
        // over.
        if (data && row->isCompletable()) return data;
    }
    return nullptr;
}

// Opens the category in which a reward waits, else the one that it was opened for.
void AchievementWindowBase::Show(bool show) {
    // Without the player's data nothing is prepared, but the window itself is still shown or
    // hidden below.
    if (show && Session::getTeamInfo()) {
        refreshList();
        const AchievementData* const waiting = kind().type == AchievementType::Achievement
                                                   ? firstWaiting(mine().achievement)
                                                   : firstWaiting(mine().dailymission);
        AchievementCategory first{};
        if (waiting) {
            first = waiting->category;
        } else if (!EnumUtil<AchievementCategory>::TryParse(getParam<std::string>(), false, first)) {
            first = AchievementCategory::Battle;
        }
        // The category found may have no tab, for instance when the waiting task has the category
        // None, which refreshList leaves out. Then the first tab is taken; with no tabs at all the
        // choice stays and the list is empty.
        if (!tables_.contains(first) && !categories_.empty()) first = categories_.front();
        selectCategory(first);
    }
    WidgetWindow::Show(show);
}

void AchievementWindowBase::selectCategory(AchievementCategory category) {
    selectedCategory_ = category;
    // Makes DoInvalidate choose the first entry of the new category, as the old choice belongs to
    // another list.
    chosen_ = nullptr;
    IngamePushManager::RemoveByData(kind().news, EnumUtil<AchievementCategory>::ToString(category));
    DoInvalidate();
    // Back to the top, after the list has its new rows. Only a change of category does this; other
    // redraws leave the position alone.
    achievementGrid->setPos(0);
}

// --- What it shows ---

void AchievementWindowBase::DoInvalidate() {
    if (!Session::getTeamInfo()) return;
    // Sorted anew at each redraw, because taking a reward changes an entry's rank.
    refreshList();
    showTabs();
    // The reference holds until the next refreshList clears the map. The pointers in it lead to
    // the table's own entries, so chosen_ outlives that clearing.
    const Rows& rows = tables_[selectedCategory_];
    // An earlier choice is kept, so the panel stays on an entry even when it moves down the list
    // after its reward was taken.
    if (!chosen_ && !rows.empty()) chosen_ = rows.front();
    achievementGrid->SetData<AchievementListItem>(
        rows, [this](const AchievementData* data, AchievementListItem& line) {
            line.Set(*data, data == chosen_);
            onClick(line.object(), [this, data] { choose(*data); });
        });
    // Null when the category has no entries, which hides the panel.
    selected->Set(chosen_);
    EngineHelper::setActive(Btn_ReceiveAll, checkRewardAble());
    NotifierManager::Notify(kind().badge);
    // Each redraw books the next one, so the list of missions keeps renewing itself without any
    // news.
    if (kind().type == AchievementType::DailyMission) // the minutes of play
        InvalidateAt(TimeUtil::GetCurrentUSec() + 15);
    WidgetWindow::DoInvalidate();
}

bool AchievementWindowBase::checkRewardAble() const {
    // Looks through all categories and not just the open one, since the request for all rewards
    // names only the type.
    return std::ranges::any_of(getAllList(), [](const auto* row) { return orderOf(row) < 0; });
}

void AchievementWindowBase::showTabs() {
    tabGrid->SetData<AchievementTab>(categories_, [this](AchievementCategory category, AchievementTab& tab) {
        tab.Set(category, category == selectedCategory_, [this](auto chosen) { selectCategory(chosen); });
        // A tab without a badge of this class is left as it is. Otherwise the badge is narrowed to
        // this window's type and this tab's category.
        auto* const badge = dynamic_cast<AchievementNotifierWidget*>(tab.notifier.get());
        if (!badge) return;
        badge->types = {kind().badge};
        badge->category = category;
        badge->Register();
        badge->Invalidate();
    });
}

void AchievementWindowBase::choose(const AchievementData& data) {
    chosen_ = &data;
    DoInvalidate();
}

void AchievementTab::Set(AchievementCategory category, bool isSelected,
                         std::function<void(AchievementCategory)> onSelected) {
    setText(textOf("achievementcategories", category));
    setSelected(isSelected);
    // Copies the category and the function, as the callback runs long after both parameters are
    // gone.
    callback = [=](TabMenu&) { onSelected(category); };
}

// --- All at once ---

void AchievementWindowBase::OnReceiveAll() {
    NetMsg::ReceiveAchievementRewardAll request;
    request.achievementType = static_cast<int32_t>(kind().type);
    ask(this, request, [this](const NetMsg::ReceiveAchievementRewardAll::Result& reply) {
        // Nothing was taken, so there is nothing to tell. Steps without rewards still bring the
        // toast, with a count of 0.
        if (reply.rewards.empty() && reply.newsteps.empty()) return;
        if (!reply.rewards.empty() && object()->active()) showAll(reply.rewards); // else he has gone on
        Toast::ShowMsg(Toast::KeyWithParam(kind().allTaken, {reply.rewards.size()}));
    });
}

void AchievementWindowBase::showAll(const std::vector<std::shared_ptr<RewardInfo>>& rewards) {
    // Merges into a new object instead of the first reward of the reply, so that the sum does not
    // end up in one of the entries.
    const auto sum = std::make_shared<RewardInfo>();
    for (const auto& each : rewards) sum->Merge(each.get());
    WindowManager::get<SimpleRewardWindow>(true)->Show(sum, "windownames", "SimpleRewardWindow", {}, true);
}

} // namespace game
