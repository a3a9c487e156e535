/*
 * Answers questions about one guild from the records it holds, and keeps those records in order as
 * materials, news and raids come and go. Amounts are read through getMaterial, where a missing
 * entry counts as 0, and removeMaterial drops an entry that is used up. News and raids are tidied
 * as they are added.
 */
#include "client/net/stores/GuildRecord.h"

#include <algorithm>

#include "core/containers/ContainerAggregates.h"
#include "core/containers/ContainerExtention.h"
#include "data/characters/levels/LevelTable.h"
#include "data/framework/Data.h"

namespace game {

int32_t GuildRecord::Level() const {
    return Data::LoadedTable<LevelTable>().GetLevel("guild", info->exp, GradeType::None);
}

std::shared_ptr<GuildMemberInfo> GuildRecord::getMember(uint64_t memberId) const {
    const auto member = std::ranges::find(members, memberId, &GuildMemberInfo::teamId);
    return member == members.end() ? nullptr : *member;
}

int32_t GuildRecord::getMemberCount() const {
    return ContainerExtention::Count(members, [](const auto& each) {
        return GuildMemberType{each->memberType} > GuildMemberType::Waiting;
    });
}

int32_t GuildRecord::getMaterial(int32_t type) const {
    return ContainerExtention::Get(inventory, type, 0);
}

void GuildRecord::addMaterial(int32_t type, int32_t num) {
    inventory[type] += num;
}

void GuildRecord::removeMaterial(int32_t type, int32_t num) {
    const int32_t left = getMaterial(type) - num;
    // With 5 there, taking 3 stores 2, while taking 5 or 7 removes the entry.
    if (left > 0) {
        inventory[type] = left;
    } else {
        inventory.remove(type);
    }
}

void GuildRecord::addNews(std::shared_ptr<GuildNewsSchema> newsInfo) {
    auto& list = news.edit();
    list.push_back(std::move(newsInfo));
    // With 51 in the list the first one goes. The size is tested first, as a shorter list has no
    // position that far before its end.
    if (list.size() > MaxNewsCount) list.erase(list.begin(), list.end() - MaxNewsCount);
}

void GuildRecord::addRaid(std::shared_ptr<GuildRaidSchema> raidInfo) {
    auto& list = raidList.edit();
    // Holds its own pointer, as raidInfo is moved away before the last use.
    const auto isFormer = [raid = raidInfo](const auto& each) {
        return each->Id == raid->Id || each->fieldId == raid->fieldId;
    };
    const auto former = std::ranges::find_if(list, isFormer);
    if (former == list.end()) return list.push_back(std::move(raidInfo));
    *former = std::move(raidInfo);
    // One raid may have matched by id and another by field. The search starts behind the new one,
    // which would match itself.
    list.erase(std::remove_if(former + 1, list.end(), isFormer), list.end());
}

void GuildRecord::removeRaid(uint64_t raidId) {
    if (raidList.present())
        std::erase_if(raidList.edit(), [&](const auto& each) { return each->Id == raidId; });
}

bool GuildRecord::isRaidOpen() const {
    return std::ranges::any_of(raidList, &GuildRaidSchema::isActive);
}

} // namespace game
