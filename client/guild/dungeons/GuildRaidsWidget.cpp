/*
 * Runs the guild's raid page: it loads the raids, turns each raid field into the status that the
 * base page displays, and sends the requests to open, enter, inspect and collect. The raids lie in
 * the shared guild record of DataStore, while the player's own parts are kept here and matched to
 * a raid by its Id. One reply to load() replaces both and redraws, and a battle result that
 * arrives calls load() again. The extra buttons have no raid of their own: each use looks it up
 * from the field selected at that moment.
 */
#include "client/guild/dungeons/GuildRaidsWidget.h"

#include <algorithm>

#include "client/inventory/rewards/OpenBoxResultWindow.h"
#include "client/news/IngamePushManager.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/text/TextLinks.h"
#include "client/ui/windows/IMainUI.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/avatars/AvatarWidget.h"
#include "core/log/Logger.h"
#include "core/math/ToInteger.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/parameters/GameParameters.h"

namespace game {

using namespace NetMsg;

AUTHORED(GuildRaidsWidget, GuildDungeonPage, HpGauge, tmp_hpLabel, Btn_Donate, Btn_ShowParticipants,
         m_viewReward, Btn_ReceiveReward, Btn_RankReward, objRewardInfo, participantList)
AUTHORED(GuildRaidParticipantList, Component, rows<GuildRaidParticipantItem>(grid), Btn_Close)
AUTHORED(GuildRaidParticipantItem, Component, tmp_rank, tmp_score, avatar)

// --- Open and closed ---

void GuildRaidsWidget::onCreate() {
    GuildDungeonPage::onCreate();
    participantList->object()->setActive(false);
    participantList->onClose = [this] {
        const auto raid = chosenRaid();
        Logger::Log(format("participantList closed {0}", raid && raid->isActive()));
    };
    objRewardInfo->openBy(m_viewReward, [this] { return rewards(); });
    onClick(Btn_ShowParticipants, [this] { OnShowParticipants(); });
    onClick(Btn_RankReward, [this] { OnReceiveReward(); });
    leads(Btn_Donate, {"GuildDonateWidget", ContentLockType::Guild});
    leads(Btn_ReceiveReward, {"MailWindow"});
}
void GuildRaidsWidget::Show(bool show) {
    if (GameClient::Instance) GameClient::Instance->SubscribePacket(this, &GuildRaidsWidget::onClosed, show);
    if (!show) myParticipants_ = {}; // a reward may be taken elsewhere, too
    GuildDungeonPage::Show(show);
}
bool GuildRaidsWidget::Close() {
    // The list has an active flag of its own, so without this it would still be open when the page
    // is shown again. Hiding it here does not run its onClose.
    participantList->object()->setActive(false);
    return GuildDungeonPage::Close();
}

void GuildRaidsWidget::load() {
    using enum PushType;
    for (const PushType read : {Guild_RaidOpen, Guild_RaidSuccess, Guild_RaidFail})
        IngamePushManager::Remove(read);
    fetch(this, GetGuildRaidList(), [this](const GetGuildRaidList::Result& reply) {
        myParticipants_ = reply.myParticipants;
        if (const auto mine = DataStore::instance().getMyGuild()) { // also when there is none any more
            mine->raidList = reply.list;
            // findRaidInfo dereferences each entry without a test, so nulls must not stay in the
            // list; open() likewise adds a raid only when the reply has one. Nulls in
            // myParticipants_ may stay, as myPart() tests for them.
            std::erase(mine->raidList.edit(), nullptr);
        }
        Invalidate();
    });
}

// --- The raids ---

const GuildDungeonPage::Refusals& GuildRaidsWidget::refusals() const {
    // Static because the caller receives a reference, which must outlive this call.
    static constexpr Refusals says{"raid.incooltime", "createguildraid.insufficientstones",
                                   "guildraid.reqlevel", "createguildraid.notmaster"};
    return says;
}

std::vector<const FieldData*> GuildRaidsWidget::fields() const {
    std::vector<const FieldData*> all;
    for (const auto& each : *Data::FieldTable()->guildRaids) {
        // A locked raid is left out of the page altogether.
        if (!ContentLocks::get().isLock_Field(each->id, false)) all.push_back(each.get());
    }
    return all;
}

std::shared_ptr<GuildRaidSchema> GuildRaidsWidget::findRaidInfo(const std::string& fieldId) const {
    if (!guild()) return nullptr;
    const auto& all = guild()->raidList;
    // The first match wins, so the page treats a field as having one raid at most.
    const auto found = std::ranges::find_if(all, [&](const auto& each) { return each->fieldId == fieldId; });
    return found == all.end() ? nullptr : *found;
}
std::shared_ptr<GuildRaidSchema> GuildRaidsWidget::chosenRaid() const {
    return selected() ? findRaidInfo(selected()->id) : nullptr;
}
std::shared_ptr<GuildRaidParticipant> GuildRaidsWidget::myPart() const {
    const auto raid = chosenRaid();
    // The test for raid sits inside the condition: with no raid chosen nothing matches, and the
    // search ends in null like any other miss.
    const auto found = std::ranges::find_if(
        myParticipants_, [&](const auto& each) { return each && raid && each->raidId == raid->Id; });
    return found == myParticipants_.end() ? nullptr : *found;
}

static RaceType bossOf(const FieldData& field) {
    // A cast to a reference throws std::bad_cast for a field of another kind, so only raid fields
    // may be passed to this and to the functions that use it.
    return dynamic_cast<const GuildRaidData&>(field).bossType();
}
int32_t GuildRaidsWidget::GetFieldSpawnInfoListMaxLevel(const std::vector<const SpawnInfoData*>& spawns) {
    // Starting from 0 gives an empty list a result too: levels 40, 55 and 50 give 55, no spawns
    // give 0, and nameWithLevel then leaves out the "Lv." part.
    int32_t level = 0;
    for (const SpawnInfoData* const each : spawns) level = std::max(level, each->level);
    return level;
}
static std::string nameWithLevel(const FieldData& field) {
    const int32_t level =
        GuildRaidsWidget::GetFieldSpawnInfoListMaxLevel(Data::SpawnInfoTable()->getListOfField(field.id));
    const std::string boss = MonsterDescTool::BuildName(bossOf(field));
    return level > 0 ? format("Lv.{0}  {1}", level, boss) : boss;
}

GuildDungeonStatus GuildRaidsWidget::statusOf(const FieldData& field) const {
    GuildDungeonStatus status;
    status.name = MonsterDescTool::BuildName(bossOf(field));
    status.title = nameWithLevel(field);
    status.about = MonsterDescTool::BuildDesc(bossOf(field));
    status.places = Data::GameParameters()->guildParameters.maxGuildRaidMemebers;
    const auto raid = findRaidInfo(field.id);
    // The state is asked for before the early return, with null for a field that has no raid, so
    // that such a field gets a state as well. Its end times and player count keep their defaults.
    status.state = GuildRaidSchema::GetState(raid.get());
    if (!raid) return status;
    status.playEnd = raid->raidPlayEndTime();
    status.restEnd = raid->timeLimit;
    status.players = raid->curPlayers;
    return status;
}

void GuildRaidsWidget::showMore(const GuildDungeonStatus& status) {
    const auto raid = chosenRaid();
    const auto my = myPart();
    // One value feeds both the label and the gauge, and a field without a raid shows 0 on both.
    const float hp = raid ? raid->remainHp : 0;
    GUIHelper::setPercent(tmp_hpLabel, hp, 2, true);
    HpGauge->setQuietly(hp);
    EngineHelper::setActive(Btn_ShowParticipants, raid != nullptr);
    const bool rests = status.state == GuildDungeonStatus::State::InCooltime;
    // Of this button and Btn_ReceiveReward exactly one is active: the mail button for a
    // participant during the cooltime, the preview in all other cases. Btn_RankReward can only
    // join the mail button, and goes once OnReceiveReward has brought rewardCount down to 0.
    EngineHelper::setActive(m_viewReward, !rests || !my); // then he has his own to see
    EngineHelper::setActive(Btn_ReceiveReward, rests && my);
    EngineHelper::setActive(Btn_RankReward, rests && my && my->rewardCount > 0); // later it comes by mail
    objRewardInfo->follow();
}

RewardInfoWidget::Offer GuildRaidsWidget::rewards() const {
    RewardInfoWidget::Offer offer;
    if (!selected()) return offer;
    offer.name = MonsterDescTool::BuildName(bossOf(*selected()));
    for (const RewardData* const each : Data::FieldRewardTable()->GetFieldRewards(selected()->id))
        offer.ids.push_back(each->id);
    return offer;
}

// --- What the player does ---

void GuildRaidsWidget::open(const FieldData& field) {
    CreateGuildRaid request;
    request.fieldId = field.id;
    ask(this, request, [this](const CreateGuildRaid::Result& reply) {
        // The guild is looked up when the answer comes, not when the request is sent, since the
        // player may have left it in between. opened() runs even if there is nothing to add.
        const auto mine = DataStore::instance().getMyGuild();
        if (mine && reply.info) mine->addRaid(reply.info);
        opened();
    });
}

void GuildRaidsWidget::enter(const FieldData& field) {
    const auto raid = findRaidInfo(field.id);
    if (!raid) return;
    EnterGuildRaidBattle request;
    request.raidId = raid->Id;
    ask(this, request, [](const EnterGuildRaidBattle::Result&) {
        if (IMainUI::instance) IMainUI::instance->openMainMenu();
    });
}

void GuildRaidsWidget::OnShowParticipants() {
    const auto raid = chosenRaid();
    if (!raid) return;
    GetGuildRaidDetail request;
    request.raidId = raid->Id;
    ask(this, request, [this, raid](const GetGuildRaidDetail::Result& reply) {
        const auto now = chosenRaid();
        // The answer is dropped if the player has chosen another raid meanwhile. The Ids are
        // compared and not the pointers, because load() may have replaced the record of the same
        // raid with a new object.
        if (now && now->Id == raid->Id) participantList->Set(reply.participatns);
    });
}

void GuildRaidsWidget::OnReceiveReward() {
    const auto raid = chosenRaid();
    if (!raid || ContentLocks::get().GetLock(content(), true) != ContentLocks::LockType::None) return;
    ReceiveGuildRaidReward request;
    request.raidId = raid->Id;
    // The player's part is captured now, so the count falls on the raid that was asked about, even
    // if another is selected when the answer comes. A reply without a reward leaves the count as
    // it is, and the button stays for another try.
    const auto received = [this, my = myPart()](const ReceiveGuildRaidReward::Result& reply) {
        if (!reply.reward) return Toast::ShowMsg(Toast::Key("guildraid.receive.inventoryfull"));
        WindowManager::open<OpenBoxResultWindow>(false, reply.reward);
        if (my) --my->rewardCount;
        Invalidate();
    };
    // Perhaps he has it already, and only the answer was lost.
    ask(this, request, received, [this](const ReqError&) { load(); });
}

// --- Who has done most ---

void GuildRaidParticipantList::onCreate() {
    // The button and the panel share this, so both ways out run onClose, and they run it while the
    // list is still active.
    const auto close = [this] {
        if (onClose) onClose();
        object()->setActive(false);
    };
    onClick(Btn_Close, close);
    InnerPanel::on(this, close);
}

void GuildRaidParticipantList::Set(const List<std::shared_ptr<GuildRaidParticipant>>& participants) {
    std::vector<std::pair<int32_t, std::shared_ptr<GuildRaidParticipant>>> ranked;
    for (const auto& each : participants) {
        if (each) ranked.emplace_back(0, each);
    }
    // Highest damage first, and equal damage keeps the order of the reply. The ranks are then
    // plain positions: damages of 500, 900 and 500 become 900 with rank 1 and the two 500s with
    // ranks 2 and 3.
    std::ranges::stable_sort(ranked, std::greater(), [](const auto& each) { return each.second->dmg; });
    int32_t rank = 0;
    for (auto& each : ranked) each.first = ++rank;
    object()->setActive(true);
    grid->SetData<GuildRaidParticipantItem>(ranked, [](const auto& each, GuildRaidParticipantItem& row) {
        GUIHelper::setInt(row.tmp_rank, each.first, true);
        GUIHelper::setLong(row.tmp_score, toInteger<int64_t>(each.second->dmg), true);
        row.avatar->Set(each.second->teamId);
        // The id is copied into the handler, because the click comes after this call has ended and
        // its reference to the entry is gone.
        onClick(&row, [id = each.second->teamId] { TextLinks::get().showOtherChrInfo(id); });
    });
    grid->setPos(0);
}

} // namespace game
