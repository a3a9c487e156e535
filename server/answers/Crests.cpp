// Crests, which players draw anew for their board.
#include <algorithm>

#include "core/random/MersenneTwister.h"
#include "data/collections/CrestBuffTable.h"
#include "data/collections/CrestTable.h"
#include "data/framework/Data.h"
#include "messages/achievements/CrestComplete.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/operators/ClosedContents.h"
#include "state/collections/CrestBoard.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr int32_t slots = CollectionInfo::MaxCrestSlotIdx;

// Only a full board can have locked slots.
std::vector<bool> locksOf(const TeamInfo& team, const CrestComplete& request) {
    // There is one bit for each slot, rounded up to whole bytes: 10 slots would need (10 + 7) / 8
    // = 2. The size is checked before the bytes are unpacked.
    require(request.lockedIdx->size() == (slots + 7) / 8, "crest.notlocked");
    const std::vector<bool> locks = CrestComplete::DecompressBytes(*request.lockedIdx, slots);
    const auto count = std::ranges::count(locks, true);
    // A request without locks passes even on an empty board.
    require(count == 0 || (count <= Data::CrestTable()->maxLockedSlot && team.AllCrestSlotFilled()),
            "crest.notlocked");
    return locks;
}

// Draws all slots that are not locked, at a price that depends on the number of locked ones. Every
// check comes before the gold is taken and the board is changed.
void complete(Player& player, const CrestComplete& request, CrestComplete::Result& reply) {
    TeamInfo& team = *player.team;
    const std::vector<bool> locks = locksOf(team, request);
    const auto lockedCount = static_cast<int32_t>(std::ranges::count(locks, true));
    ClosedContents::needOpen(player, ContentLockType::CrestLockSlot, lockedCount > 0);
    const CrestPrice* const price = team.GetCrestPrice(lockedCount);
    const auto jewel = static_cast<int32_t>(Data::CrestTable()->materialItemType);
    // A null price means that there is none for this number of locks; it is refused like a lack of
    // gold or material.
    require(price && team.inventory.hasMaterial(jewel, price->materialCount) &&
                team.hasPoint(RewardType::Gold, price->gold),
            "crest.notenough");

    std::vector<int32_t> crests(slots);
    for (int32_t slot = 0; slot < slots; ++slot) {
        // Locked slots are copied from the board, so that the new list is complete and can replace
        // the old one as a whole. locksOf has made sure that every slot is filled when there are
        // locks.
        if (locks[slot]) {
            team.GetCrestValue(slot, crests[slot]);
        } else {
            crests[slot] = Data::CrestBuffTable()->GetRandomBuff(MersenneTwister::instance);
        }
    }
    team.reducePoint(RewardType::Gold, price->gold, reply.points.edit());
    CrestBoard::place(team, lockedCount, crests);
    // Moved only after place has read the list.
    reply.crestBuffIds = std::move(crests);
    player.changed();
    Deed{AchievementTaskType::CrestComplete}.tell(player);
}

const Answers crestBoard(ContentLockType::Crest, complete);

} // namespace
} // namespace game
