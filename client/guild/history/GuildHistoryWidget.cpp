/*
 * Lists the guild's past raids in a modal window, with a second panel for the participants of one
 * of them. Showing the window empties the grid and fetches the histories. Each row shares
 * ownership of its entry and draws itself from it, and its detail button goes through the window,
 * which fetches and ranks the participants. Collecting a reward lowers the count in that shared
 * entry; a failed request loads the whole list again.
 */
#include "client/guild/history/GuildHistoryWidget.h"

#include <algorithm>

#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/modes/DamageRankingWidget.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/HeroPortraitWidget.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "messages/guild/Guilds.h"
#include "messages/guildbattles/GuildRaids.h"

namespace game {

using namespace NetMsg;

AUTHORED(GuildHistoryWidget, ModalWindow, rows<GuildHistoryItem>(grid), participants, participantList,
         Btn_CloseList, Btn_Close)
AUTHORED(GuildHistoryItem, WidgetBase, raid, img, raidName, time, rewardCount, success, fail, Btn_Detail,
         Btn_Receive)

// --- The window ---

void GuildHistoryWidget::onCreate() {
    onClick(Btn_Close, [this] { OnCloseClicked(); });
    onClick(Btn_CloseList, [this] { Close(); });
}

void GuildHistoryWidget::Show(bool show) {
    participants->setActive(false);
    // Forgets the raid last asked about, so an answer still on its way no longer matches and
    // cannot open the panel in a window that was closed or shown anew.
    asked_ = 0;
    ModalWindow::Show(show);
    if (!show) return;
    grid->Clear();
    load();
}
void GuildHistoryWidget::load() {
    fetch(this, GetGuildHistory(), [this](const GetGuildHistory::Result& reply) { Set(reply.histories); });
}
bool GuildHistoryWidget::Close() {
    // While the participants are open, closing hides just them, and false reports that the window
    // stays. Btn_CloseList calls the same method and relies on this.
    if (!participants->activeSelf()) return ModalWindow::Close();
    participants->setActive(false);
    return false;
}

void GuildHistoryWidget::Set(const List<std::shared_ptr<GuildHistoryInfo>>& histories) {
    std::vector<std::shared_ptr<GuildHistoryInfo>> entries(histories.begin(), histories.end());
    std::erase(entries, nullptr);
    grid->SetData<GuildHistoryItem>(entries, [](const std::shared_ptr<GuildHistoryInfo>& entry,
                                                GuildHistoryItem& row) { row.Set(entry); });
}

void GuildHistoryWidget::showParticipants(uint64_t raidId) {
    GetGuildRaidDetail request;
    // Remembers the latest request: after clicks on raid 7 and then raid 9, the answer for 7 finds
    // 9 here and is dropped.
    request.raidId = asked_ = raidId;
    fetch(this, request, [=, this](const GetGuildRaidDetail::Result& reply) {
        if (asked_ != raidId) return; // he has gone on
        DamageRanks ranks;
        for (const auto& each : reply.participatns) {
            if (!each) continue;
            auto& line = *ranks.edit().emplace_back(std::make_shared<DamageRank::Elem>());
            line.teamId = each->teamId;
            line.dmg = each->dmg;
        }
        // The ranks below are positions in this order, so the sort must come first. Equal damage
        // keeps the order of the reply and still gets different ranks.
        std::ranges::stable_sort(ranks.edit(), std::greater(), [](const auto& each) { return each->dmg; });
        uint32_t rank = 0;
        for (const auto& each : ranks) each->rank = ++rank;
        participants->setActive(true);
        participantList->Set(ranks);
    });
}

// --- A raid ---

void GuildHistoryItem::onCreate() {
    onClick(Btn_Detail, [this] {
        if (auto* const window = getParent<GuildHistoryWidget>())
            window->showParticipants(entry_->raidInfo->Id);
    });
    onClick(Btn_Receive, [this] { OnReceive(); });
}

void GuildHistoryItem::Set(const std::shared_ptr<GuildHistoryInfo>& entry) {
    entry_ = entry;
    InvalidateNow();
}

void GuildHistoryItem::DoInvalidate() {
    // Everything below, and both click handlers, dereference raidInfo without a test of their own,
    // so an entry without one must stay hidden and go no further.
    if (!EngineHelper::setActive(raid, entry_ && entry_->raidInfo)) return;
    const GuildRaidSchema& info = *entry_->raidInfo;
    // The pointer cast gives null for a field of another kind; the portrait is then hidden and the
    // name is built from a default RaceType.
    const auto* const field = dynamic_cast<const GuildRaidData*>(Data::FieldTable()->Get(*info.fieldId));
    const RaceType boss = field ? field->bossType() : RaceType();
    EngineHelper::setActive(img, field);
    if (field) img->Set(boss, false);
    raidName->setText(MonsterDescTool::BuildName(boss));
    UITimeUpdater::SetElapsedTime(time, info.created, true);
    const int32_t rewards = entry_->myParticipant ? entry_->myParticipant->rewardCount : 0;
    GUIHelper::setFormat(rewardCount, rewards);
    success->setActive(info.isCleared());
    fail->setActive(!info.isCleared());
    GUIHelper::SetInteractable(Btn_Receive, rewards > 0);
}

// The row may show another raid by the time of the answer.
void GuildHistoryItem::OnReceive() {
    ReceiveGuildRaidReward request;
    request.raidId = entry_->raidInfo->Id;
    const auto received = [this, entry = entry_](const ReceiveGuildRaidReward::Result& reply) {
        if (!reply.reward) return Toast::ShowMsg(Toast::Key("guildraid.receive.inventoryfull"));
        // myParticipant needs no test here, as DoInvalidate enables the button only when it exists
        // with a positive count.
        --entry->myParticipant->rewardCount;
        Invalidate();
        WindowManager::open<OpenBoxResultWindow>(false, reply.reward);
    };
    // Perhaps he has it already, and only the answer was lost.
    ask(this, request, received, [this](const ReqError&) {
        if (auto* const window = getParent<GuildHistoryWidget>()) window->load();
    });
}

} // namespace game
