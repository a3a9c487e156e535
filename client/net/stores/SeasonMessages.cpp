/*
 * Copies the server's notices about castles, guild battles and the field guide into the DataStore,
 * then raises the store's events or tells the guild window. The constructor registers one handler
 * for each message type, and the handlers share nothing but the store. In each of them the store
 * is updated before listeners are told, so whoever reacts reads the new state.
 */
#include "client/net/session/Session.h"
#include "client/net/stores/DataStore.h"
#include "client/net/stores/IGuildWindow.h"
#include "client/net/stores/StoreMessages.h"
#include "core/log/Logger.h"
#include "messages/castle/CastleBattle.h"
#include "messages/guildbattles/GuildPvP.h"
#include "messages/travel/FieldGuide.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using namespace NetMsg;

namespace {

// What goes by phases: the castles with their battles, the battles between guilds, the field guide.
class SeasonMessages final : public Object {
public:
    SeasonMessages(DataStore& store, PacketHandler& messages) : store_(store) {
        messages.Add(this, &SeasonMessages::onCastleState);
        messages.Add(this, &SeasonMessages::onCastleBattleEnter);
        messages.Add(this, &SeasonMessages::onCastleBattleStartingNotify);
        messages.Add(this, &SeasonMessages::onCastleBattleLeave);
        messages.Add(this, &SeasonMessages::onGuildPvPState);
        messages.Add(this, &SeasonMessages::onFieldguideState);
    }

private:
    void onCastleState(const CastleStateNotify& state) {
        // Kept before the store is overwritten, because CastleStateChanged reports the old phase
        // along with the new one.
        const CastleInfo::Phase prePhase = store_.castleBattlePhase;
        store_.castleBattleCrystalToBeAcquired = state.taxesOfLastWeek;
        store_.castleBattlePhase = state.phase;
        store_.castleBattlePhaseEndSec = state.phaseEndSec;
        // Outside the Battle phase there is nothing to wait for, so each such notice also ends the
        // player's own castle battle state.
        if (state.phase != CastleInfo::Phase::Battle) store_.cancelCastleBattle();
        for (const auto& castle : state.castles) {
            if (!castle) continue;
            store_.castles[castle->castleId] = castle;
            // Raised before CastleStateChanged, so the guilds' castleOwned is already right when
            // listeners hear of the castle. Both events can fire once for each castle in the
            // notice.
            if (changeOwner(*castle)) DataStore::GuildInfoChanged(false);
            DataStore::CastleStateChanged(prePhase, state.phase, *castle);
        }
    }

    // Whether any guild that was loaded has won or lost the castle.
    bool changeOwner(const DataStore::Castle& castle) {
        // Brings castleOwned of the loaded guilds in line with the castle's owner. If castle A
        // passes from guild 5 to guild 7, guild 5 is cleared and guild 7 gets A, while guild 9,
        // which holds castle B, is skipped because it neither owns A nor names it. The order of
        // castles in a notice does not matter: a guild already moved to B is not cleared when A is
        // handled later.
        bool changed = false;
        // A castle without an owner gives 0, which clears the guild that held it.
        const uint64_t ownerId = castle.ownerGuild ? castle.ownerGuild->id : 0;
        for (const auto& [id, guild] : store_.guilds) {
            const bool owns = id == ownerId;
            if (owns == (guild->castleOwned == castle.castleId)) continue;
            guild->castleOwned = owns ? castle.castleId : Text();
            changed = true;
        }
        return changed;
    }

    void onCastleBattleEnter(const CastleBattle_Enter::Result& entered) {
        store_.enterCastleBattle(entered.reservationNumber);
        if (IGuildWindow::instance) IGuildWindow::instance->OnCastleBattle_Enter();
    }

    void onCastleBattleStartingNotify(const CastleBattle_StartingNotify& starting) {
        // The countdown starts whatever the player's rank; only the window's notice below depends
        // on the SubMaster check.
        store_.countDownCastleBattle(starting.startTime);
        const auto* me = Session::instance() ? Session::instance()->guildJoinState.get() : nullptr;
        const bool leads = GuildJoinStateSchema::hasJoinedGuild(me, GuildMemberType::SubMaster);
        if (leads && IGuildWindow::instance) IGuildWindow::instance->OnCastleBattle_StartNotify();
    }

    // The player has asked to leave the queue, or the siege for which he has waited is over.
    void onCastleBattleLeave(const CastleBattle_leave::Result&) { store_.cancelCastleBattle(); }

    void onGuildPvPState(const GuildPvPStateNotify& state) {
        Logger::Debug(format("onGuildPvPState {0}", state.phase));
        store_.guildPvPPhase = state.phase;
        store_.guildPvPPhaseEndSec = state.phaseEndSec;
        store_.guildPvPSeason = state.season;
        DataStore::GuildPvPStateChanged(state.phase);
    }

    void onFieldguideState(const FieldguideStateNotify& state) {
        Logger::Debug(format("onFieldguideState {0}", state.phase));
        store_.fieldguidePhase = state.phase;
        store_.fieldguidePhaseEndSec = state.phaseEndSec;
        DataStore::FieldguideStateChanged(state.phase);
    }

    // Held by reference, so the store must outlive this object.
    DataStore& store_;
};

} // namespace

std::unique_ptr<Object> hearSeasonMessages(DataStore& store, PacketHandler& messages) {
    return std::make_unique<SeasonMessages>(store, messages);
}

} // namespace game
