#include "client/battle/presentation/effects/EffectData.h"

#include <optional>
#include <unordered_map>

#include "engine/templates/Templates.h"

namespace game {

AUTHORED_RECORD(EffectData, eff, delay, lifetime, attachto, leaveToWorld, pos, rot, scale,
                ignoreEffectCounter, lowPriority)

// An effect that its group lacks may be one that all groups have, such as the hit of a skill.
const EffectData* EffectTable::findEffectData(const EffectId& id) {
    static std::unordered_map<EffectId, std::optional<EffectData>> known;
    if (!id) return nullptr;
    const auto [found, isNew] = known.try_emplace(id);
    if (isNew) {
        EffectData data;
        const std::string key = id.key, group = EffectPath::toBundleDir(std::string(id.bundlename));
        const std::string folder = "Data/Effects/";
        if (Templates::read(folder + group + "/" + std::string(id.path) + "#" + key, data) ||
            Templates::read(folder + "_common/" + key, data)) {
            found->second = data;
        }
    }
    return found->second ? &*found->second : nullptr;
}

static EffectId etc(const char* name) {
    return {EffectPath::createEtc(Text(name)), Text("0")};
}

const EffectId EtcEffId::appearpc = etc("appearpc");
const EffectId EtcEffId::appearmob = etc("appearmob");
const EffectId EtcEffId::appearboss = etc("appearboss");
const EffectId EtcEffId::disappear = etc("disappear");
const EffectId EtcEffId::ride = etc("ride");
const EffectId EtcEffId::heal = etc("heal");
const EffectId EtcEffId::rewardcoin = etc("rewardcoin");
const EffectId EtcEffId::levelup = etc("levelup");
const EffectId EtcEffId::critical = etc("critical");
const EffectId EtcEffId::revivestart = etc("revivestart");
const EffectId EtcEffId::frozenend{EffectPath::createStateCustom(Text("frozenend")), Text("0")};

} // namespace game
