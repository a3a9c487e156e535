#pragma once

#include <memory>
#include <vector>

#include "client/battle/presentation/effects/EffectData.h"
#include "core/effects/EffectId.h"

namespace game {

class EffectPathTable;

// All effects, in groups as EffectPath names them. A group is read when somebody first asks for it. What is
// found stays for the life of the process. Unknown ones are none.
//
// Their names say when they come. Those of the program's own files are in templates/EffectData/:
//
//     wolf/skill2_0#hit.txt       on each whom the wolves' skill 2 hits by its operation 0, 1 or Self
//     wolf/skill2_0#explosion     where that hits; #summon: where it brings somebody
//     wolf/skill2_0#state         on who has the state that it gives; #dot: its damage over time
//     wolf/seq_howl#0             with that animation
//     wolf/alive#0                as long as a wolf lives
//     _state/stun#0, _dot/fire#0  what looks the same for all skills
//     _projectile/Arrow#proxy     see ProjectileProxy
namespace EffectTable {

const EffectData* findEffectData(const EffectId& id);
// All of a path, in the order of their keys' files; null when there are none.
const std::vector<const EffectData*>* findAllEffectData(const EffectPath& effPath);
void reserve(std::string_view bundlename); // reads a group ahead

// Which ones there are, in place of those from before. None without a table.
void init(std::unique_ptr<EffectPathTable> pathTable);
// Those of the content that was downloaded, or, where nothing is, of the program's own files.
void load();

} // namespace EffectTable

// The effects that all units share.
namespace EtcEffId {

extern const EffectId appearpc, appearmob, appearboss, disappear, ride, heal, rewardcoin, levelup, critical,
    revivestart, frozenend;

} // namespace EtcEffId
} // namespace game
