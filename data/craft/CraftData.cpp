#include "data/craft/CraftData.h"

#include <algorithm>

#include "core/text/Format.h"
#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "state/TeamInfo.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {
constexpr int32_t materialCount = 6;
}

bool CraftData::IsAvailable(const TeamInfo* teamInfo) const {
    return !hide || (teamInfo && teamInfo->IsCraftAvailable(id));
}

bool CraftData::Set(CSVLineReader& reader) {
    id = reader.ParseEnum(ItemType::None);
    if (id == ItemType::None) return false;
    rewardId = reader.ParseString();
    prob = reader.ParseFloat();
    job = reader.ParseEnum(JobType::None);
    category = reader.ParseString();
    disabled = reader.ParseBool();
    reqJobLevel = reader.ParseInt();
    priceType = reader.ParseEnum(RewardType::Gold);
    price = reader.ParseInt();
    exp = reader.ParseInt();
    limitedJobLevelForExp = reader.ParseInt(100);
    craftGroup = reader.ParseIntList();
    craftCallGroup = reader.ParseInt();
    craftCallProb = reader.ParseAmount(Amount::Rate(0));
    optionSlotNumProbType = reader.ParseInt();
    hide = reader.ParseBool();
    materials = reader.ParseMulti(materialCount, [&] {
        const ItemType type = reader.ParseEnum(ItemType::None);
        return CraftMaterial{type, reader.ParseInt()};
    });
    std::erase_if(materials, [](const CraftMaterial& material) { return material.type == ItemType::None; });
    flags = reader.ParseEnumList<ItemFlag>();
    flagProb = reader.ParseFloat();
    notifierId = format("{0}.{1}.{2}", job, category, id);
    return true;
}

void CraftData::Write(CSVWriter& writer) const {
    writer.ParseEnum(id);
    writer.ParseString(rewardId);
    writer.ParseFloat(prob);
    writer.ParseEnum(job);
    writer.ParseString(category);
    writer.ParseBool(disabled);
    writer.ParseInt(reqJobLevel);
    writer.ParseEnum(priceType);
    writer.ParseInt(price);
    writer.ParseInt(exp);
    writer.ParseInt(limitedJobLevelForExp);
    writer.ParseIntList(craftGroup);
    writer.ParseInt(craftCallGroup);
    writer.ParseAmount(craftCallProb);
    writer.ParseInt(optionSlotNumProbType);
    writer.ParseBool(hide);
    writer.ParseMulti(materialCount, materials, [&](const Maybe<CraftMaterial>& material) {
        writer.ParseEnum(material.present(), [&] { return material->type; });
        writer.ParseInt(material.present(), [&] { return material->count; });
    });
    writer.ParseEnumList(flags);
    writer.ParseFloat(flagProb);
}

void CraftData::sync(ISynchronizer& s) {
    s.syncenum("id", id);
    s.sync("rewardId", rewardId);
    s.sync("difficulty", prob);
    s.syncenum("job", job);
    s.sync("category", category);
    s.sync("disabled", disabled);
    s.sync("reqJobLevel", reqJobLevel);
    s.syncenum("priceType", priceType);
    s.sync("price", price);
    s.sync("exp", exp);
    s.sync("limitedJobLevelForExp", limitedJobLevelForExp);
    s.sync("craftGroup", craftGroup);
    s.sync("craftCallGroup", craftCallGroup);
    s.sync("craftCallProb", craftCallProb);
    s.sync("optionSlotNumProbType", optionSlotNumProbType);
    s.sync("hide", hide);
    s.sync("materials", materials);
    s.syncenum("flags", flags);
    s.sync("flagProb", flagProb);
    s.sync("notifierId", notifierId);
}

} // namespace game
