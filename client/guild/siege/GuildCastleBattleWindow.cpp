/*
 * Shows the castles, the siege phase and the bids for the chosen castle, and offers the buttons
 * for bidding, entering and leaving the queue. Server news, a chosen tile or the tab lead to
 * Invalidate, and DoInvalidate then rebuilds the page from DataStore. It gathers one Present and
 * hands it to the show methods and offerWays, so that they agree on phase, owner and the guild's
 * place. Between onEnable and onDisable the page is subscribed to castle news, and onFrame moves
 * only the countdown.
 */
#include "client/guild/siege/GuildCastleBattleWindow.h"

#include <algorithm>
#include <numeric>

#include "client/guild/siege/GuildCastleBidWindow.h"
#include "client/guild/siege/GuildCastleItems.h"
#include "client/guild/siege/GuildCastleRewardWindow.h"
#include "client/guild/window/GuildInfoWindow.h"
#include "client/guild/window/GuildWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/texts/CastleDescTool.h"
#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/time/GameTime.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/CastleBattleData.h"
#include "data/parameters/GameParameters.h"
#include "messages/castle/CastleBattle.h"
#include "messages/castle/CastleBids.h"

namespace game {

using namespace NetMsg;
using Phase = CastleInfo::Phase;
using Seq = CastleInfo::BattleSeq;

AUTHORED(GuildCastleBattleWindow, GuildPage, castleGrid, phase, remainTime, bidding, not_bidding,
         within(victory, ownerGuildNameAndmVictoryMsg), battleCount, biddingCount, biddingRank, totalCrystal,
         enterWaitInfo, enterCountDown, Btn_Bid, Btn_Enter, Btn_CancelEnter, Btn_OwnerStore,
         Btn_PreviewReward, ownerPositionParticipantItem, rows<GuildCastleParticipantItem>(bidGrid),
         tabMyGuildOnly)

void GuildCastleBattleWindow::onCreate() {
    onClick(
        Btn_Bid, [this] { OnBid(); }, "castle_bidding");
    onClick(
        Btn_Enter, [this] { OnEnter(); }, "castle_join");
    onClick(
        Btn_CancelEnter, [this] { OnCancel(); }, "castle_join");
    onClick(Btn_OwnerStore, [this] { OnOwnerStore(); });
    onClick(Btn_PreviewReward, [this] {
        // The castle's id goes along as the window's parameter, so there must be a chosen castle.
        if (selected_) WindowManager::open<GuildCastleRewardWindow>(false, selected_->GetId());
    });
    tabMyGuildOnly->callback = [this](TabMenu& tab) {
        // The tab has to be toggled first, because showBids reads its state during the refresh.
        TabMenu::Toggle(tab);
        Invalidate();
    };
}

// --- While it is shown the server tells of each change ---

static void subscribe(bool on) {
    CastleState_Subscribe request;
    request.subscribe = on;
    NetMsgExtension::Request(request);
}
void GuildCastleBattleWindow::onEnable() {
    GuildPage::onEnable();
    listen(DataStore::CastleStateChanged,
           [this](Phase, Phase, const DataStore::Castle& castle) { OnCastleState(castle); });
    watch();
}
void GuildCastleBattleWindow::OnCastleState(const DataStore::Castle& castle) {
    // News of a castle that is not chosen does not redraw the page.
    if (selected_ && castle.castleId == selected_->id) Invalidate();
}
void GuildCastleBattleWindow::onDisable() {
    subscribe(false);
    // Forgetting the character makes the next watch() subscribe again when the page comes back.
    watching_.reset();
    GuildPage::onDisable();
}
// Asks the server for news of the sieges, once for each connection: the player's character is a new object
// after a lost one.
void GuildCastleBattleWindow::watch() {
    // Once the old character is gone lock() gives null, which differs from the new one, so the
    // page subscribes anew. While there is no character yet both sides are null and nothing is
    // asked. DoInvalidate may thus call this as often as it likes.
    if (!Session::HasInstance() || watching_.lock() == Session::instance()->teamInfo) return;
    watching_ = Session::instance()->teamInfo;
    subscribe(true);
}

std::string GuildCastleBattleWindow::Build(const std::string& key) {
    // Without a chosen castle the description is empty.
    return selected_ ? FieldDescTool::buildDungeonDesc(key, selected_->id) : "";
}

// --- What is shown ---

// The chosen castle, and what the player's guild has to do with it.
struct GuildCastleBattleWindow::Present {
    // The members are initialised in the order they stand in: bids needs castle, own needs guildId
    // and bids, and isOwner needs hasOwner. Moving one above what it reads would use a value not
    // yet set. castle is a reference, so whoever makes a Present must keep the castle alive
    // meanwhile.
    const DataStore& store = DataStore::instance();
    const DataStore::Castle& castle;
    uint64_t guildId = DataStore::myGuildId();
    Phase phase = store.castleBattlePhase;
    Seq seq = store.getCastleBattleSeq();
    Bids bids{castle.bidList.begin(), castle.bidList.end()}; // the owner or the best bidder first
    int32_t own = placeOf(guildId);                          // of the guild among them, or -1
    bool hasOwner = castle.ownerGuild && castle.ownerGuild->id != 0;
    bool isOwner = hasOwner && castle.ownerGuild->id == guildId;

    // Gives the index in bids, so the third entry is 2. Entries without a bid or a guild are
    // passed over, and a guild id of 0, for a player without a guild, gives -1 without a search.
    int32_t placeOf(uint64_t guild) const {
        const auto isIts = [&](const auto& bid) {
            return bid && bid->guildInfo && bid->guildInfo->id == guild;
        };
        const auto found = guild != 0 ? std::ranges::find_if(bids, isIts) : bids.end();
        return found == bids.end() ? -1 : static_cast<int32_t>(found - bids.begin());
    }
};

void GuildCastleBattleWindow::DoInvalidate() {
    watch();
    // This must come before selected_ is read, since it chooses the first castle when none is
    // chosen yet.
    showCastles();
    // The shared pointer keeps the castle alive for as long as now refers to it.
    const auto castle = selected_ ? DataStore::instance().getCastle(selected_->id) : nullptr;
    if (!castle) return showNothing();
    const Present now{.castle = *castle};
    showPhase(now);
    showNumbers(now);
    showQueue(now);
    showBids(now);
    offerWays(now);
}

void GuildCastleBattleWindow::showCastles() {
    std::vector<const CastleBattleData*> castles;
    for (const auto& each : Data::LoadedTable<FieldTable>().CastleBattleDatas) {
        const auto lock = ContentLocks::get().GetLock_Field(each->id, false);
        // Castles whose lock is Disable are left out. Those with another lock stay in the list,
        // and their tile shows the lock.
        if (lock != ContentLocks::LockType::Disable) castles.push_back(each.get());
    }
    // A choice made earlier is kept. With an empty list selected_ stays null and the page is
    // cleared.
    if (!selected_ && !castles.empty()) selected_ = castles[0];
    castleGrid->SetData<GuildCastleWidget>(
        castles, [this](const CastleBattleData* each, GuildCastleWidget& tile) {
            tile.setInfo(*each, each == selected_, [this, each] { onCastleSelected(*each); });
        });
}
void GuildCastleBattleWindow::onCastleSelected(const CastleBattleData& data) {
    selected_ = &data;
    Invalidate();
}

// Clears the page until the server has told anything.
void GuildCastleBattleWindow::showNothing() {
    for (Button* const button : {Btn_Bid.get(), Btn_Enter.get(), Btn_CancelEnter.get()})
        GUIHelper::SetInteractable(button, false, Toast::Key("castlebattlebid", "wait"));
    GUIHelper::SetInteractable(Btn_OwnerStore, false);
    EngineHelper::setActive(ownerPositionParticipantItem, false);
    phase->setText("-");
    UITimeUpdater::Clear(remainTime);
    for (const auto& panel : {bidding, not_bidding, victory}) panel->setActive(false);
    for (Component* const label : {enterWaitInfo.get(), enterCountDown.get()})
        EngineHelper::setActive(label, false);
    bidGrid->Clear();
}

void GuildCastleBattleWindow::showPhase(const Present& now) {
    phase->setText(CastleDescTool::buildPhase(now.phase));
    UITimeUpdater::SetRemainTime(remainTime, now.store.castleBattlePhaseEndSec, true, false);
    const bool isOver = now.phase == Phase::Result;
    // The bidding panel also serves a siege that ended without an owner, where there is no victory
    // to tell of.
    bidding->setActive(now.phase == Phase::Bid || (isOver && !now.hasOwner));
    not_bidding->setActive(now.phase == Phase::Prepare || now.phase == Phase::Battle);
    // The name is read only if there is an owner, because ownerGuild may be null otherwise.
    if (EngineHelper::setActive(victory, isOver && now.hasOwner))
        GUIHelper::setFormat(ownerGuildNameAndmVictoryMsg, *now.castle.ownerGuild->name);
}

// The first challenger of an owner has rank 1.
void GuildCastleBattleWindow::showNumbers(const Present& now) {
    // An owner stands at index 0 and is no challenger. Of four entries with an owner, three count
    // as bidders and index 1 has rank 1. Without an owner all four count and index 0 has rank 1.
    const auto count = static_cast<int32_t>(now.bids.size());
    GUIHelper::setInt(battleCount, count);
    GUIHelper::setInt(biddingCount, count - (now.hasOwner ? 1 : 0));
    const bool hasRank = now.own >= 0 && !now.isOwner;
    biddingRank->setText(hasRank ? toText(now.own + (now.hasOwner ? 0 : 1)) : "-");
    const auto& crystals = now.store.castleBattleCrystalToBeAcquired;
    // The int64_t start value makes the sum run in 64 bits; a plain 0 would add in int.
    const int64_t sum = std::accumulate(crystals.begin(), crystals.end(), int64_t{});
    totalCrystal->setText(crystals.absent() ? textOf("GuildWindow", "tax.calculating")
                                            : GUIHelper::buildLong(sum));
}

void GuildCastleBattleWindow::showQueue(const Present& now) {
    const bool isOpen = now.phase != Phase::Bid;
    if (EngineHelper::setActive(enterWaitInfo, isOpen && now.seq == Seq::WaitStart))
        GUIHelper::setFormat(enterWaitInfo, now.store.getCastleBattleQueueTicket());
    EngineHelper::setActive(enterCountDown, isOpen && now.seq == Seq::CountDown);
    // No real count of seconds is -1, so the next frame writes the label anew.
    prevEnterCountDownSec_ = -1;
    // Outside the bidding phase the tab is hidden, and it is switched off so that an invisible
    // filter doesn't shorten the list. showBids reads it, so this method has to run before that
    // one.
    if (!EngineHelper::setActive(tabMyGuildOnly, !isOpen)) tabMyGuildOnly->setSelected(false);
}
void GuildCastleBattleWindow::onFrame() {
    GuildPage::onFrame();
    if (!enterCountDown->object()->activeSelf()) return;
    const int64_t left = DataStore::instance().getCastleBattleStartTime() - GameTime::GetGameTick();
    // A start time already past counts as 0 seconds, and parts of a second are cut off, so two and
    // a half seconds show as 2.
    const auto seconds = static_cast<int32_t>(std::max<int64_t>(left, 0) / GameTime::TicksPerSec);
    // The label is written only when the whole second changes, not in each frame.
    if (std::exchange(prevEnterCountDownSec_, seconds) != seconds)
        GUIHelper::setFormat(enterCountDown, seconds);
}

// All places are there as long as guilds may bid.
void GuildCastleBattleWindow::showBids(const Present& now) {
    const bool bids = now.phase == Phase::Bid;
    CastleBattleBidDetail owner;
    owner.guildInfo = now.castle.ownerGuild;
    const CastleBattleBidDetail* const best = now.bids.empty() ? nullptr : now.bids[0].get();
    // The top row takes the owner with place 0, or else the best bid with place 1. The owner's
    // entry is made here from the guild alone, as that row shows no bid for an owner.
    ownerPositionParticipantItem->Set(now.hasOwner ? &owner : best, now.hasOwner ? 0 : 1, bids, now.hasOwner);
    struct Line {
        std::shared_ptr<CastleBattleBidDetail> bid;
        int32_t place;
    };
    std::vector<Line> lines;
    // Index 0 already stands in the top row. The filter compares the index itself, while the place
    // shown is one higher without an owner: index 1 is then place 2. If the player's own guild is
    // at the top, the filtered list is empty.
    for (std::size_t i = 1; i < now.bids.size(); ++i) {
        const auto place = static_cast<int32_t>(i);
        if (!tabMyGuildOnly->selected() || place == now.own)
            lines.push_back({now.bids[i], place + (now.hasOwner ? 0 : 1)});
    }
    if (bids && !tabMyGuildOnly->selected())
        lines.resize(static_cast<std::size_t>(CastleInfo::MaxBidCount()));
    bidGrid->SetData<GuildCastleParticipantItem>(lines,
                                                 [bids](const Line& line, GuildCastleParticipantItem& row) {
                                                     row.Set(line.bid.get(), line.place, bids, false);
                                                 });
    bidGrid->setPos(0);
}

// --- What the player can do ---

void GuildCastleBattleWindow::offerWays(const Present& now) {
    const auto need = [](bool holds, const char* why, std::vector<FormatArg> args = {}) {
        return ButtonHandler::Checker(holds, Toast::KeyWithParam2("castlebattlebid", why, std::move(args)));
    };
    const bool bids = now.phase == Phase::Bid;
    const auto guild = now.store.getMyGuild();
    // What the guild has already bid here counts as money it can use: with 300 left and 200 bid it
    // can go up to 500. placeOf gives an index only for an entry that isn't null, so the bid can
    // be read.
    const int64_t funds =
        int64_t{guild ? guild->info->skylight : 0} + (now.own >= 0 ? now.bids[now.own]->bid : 0);
    const int32_t least = Data::LoadedTable<GameParameters>().castleBattle.bidMinCost;
    // A guild already among this castle's bidders may bid again, while one that bids for another
    // castle may not.
    offer(Btn_Bid, bids, need(!now.store.isOwnerOfCastle(now.guildId), "owner_cant_bid"),
          need(checkAuthority(GuildMemberType::SubMaster), "not_submaster"),
          need(funds >= now.castle.GetMinBidPrice(), "no_skylight"),
          need(funds >= least, "bidMinCost", {least}),
          need(now.own >= 0 || !now.store.isBidderOfCastle(now.guildId), "bid_cant_be_duplicated"));
    for (Button* const button : {Btn_Enter.get(), Btn_CancelEnter.get()}) {
        // While guilds may not bid, exactly one of the two is offered: Enter when the sequence is
        // Idle, Cancel otherwise. The qualified game::need is another function than the local one,
        // which hides it and takes its texts from castlebattlebid.
        offer(button, !bids && (button == Btn_Enter) == (now.seq == Seq::Idle),
              game::need(now.phase == Phase::Battle, "castlebattle.cant_enter"),
              need(now.own >= 0 || now.isOwner, "not_participated"),
              game::need(CurrentBattle::isInField(), "notinfield"));
    }
    GUIHelper::SetInteractable(Btn_OwnerStore, now.isOwner, Toast::Key("store.show_fail"));
}

// When this is false selected_ is not null, which OnBid and OnEnter rely on. The content lock is
// asked last, only if the castle is known.
bool GuildCastleBattleWindow::isLocked() const {
    return !selected_ || !DataStore::instance().getCastle(selected_->id) ||
           ContentLocks::get().isLock_Battle(ContentType::Battle_Castle, true);
}

void GuildCastleBattleWindow::OnBid() {
    if (!isLocked()) WindowManager::open<GuildCastleBidWindow>(false, selected_->GetId());
}

void GuildCastleBattleWindow::OnEnter() {
    if (isLocked()) return;
    CastleBattle_Enter request;
    request.castleId = selected_->id;
    // Success closes the whole guild window, not just this page. A failure leaves it open with a
    // toast.
    ask(
        this, request, [](const CastleBattle_Enter::Result&) { GuildWindow::instance()->Close(); },
        [](const ReqError&) { Toast::ShowMsg(Toast::Key("guilcastlebattle.fail")); });
}

void GuildCastleBattleWindow::OnCancel() {
    if (isLocked()) return;
    ask(this, CastleBattle_leave());
}

void GuildCastleBattleWindow::OnOwnerStore() {
    // Without a GuildInfoWindow above the page there is no tab to switch to, and nothing happens.
    if (auto* const host = getParent<GuildInfoWindow>()) host->selectTab(host->Tab_CastleStore);
}

} // namespace game
