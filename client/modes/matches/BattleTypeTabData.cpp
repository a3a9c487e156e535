/*
 * Holds the fixed table of match modes and finds entries by content type, the key on which the tab
 * text and the comparison of tabs rest too.
 */
#include "client/modes/matches/BattleTypeTabData.h"

#include <algorithm>

#include "client/assets/text/LocalStringMgr.h"

namespace game {

using enum ContentType;
using Lock = ContentLockType;

// find stops at the first entry of a type, so a second one for the same type would never be
// reached. The last string completes a template name: "Moba" gives CompetitionWaitingWidget_Moba.
const std::array<BattleTypeTabData, 5> BattleTypeTabData::Datas{
    {{Battle_Arena, Lock::Competition_Arena, true, 1, "arena", "Arena"},
     {Battle_ShowDownSingle, Lock::Competition_ShowDownSingle, false, 8, "showdownsingle", "ShowdownSingle"},
     {Battle_Moba, Lock::Competition_Moba, true, 3, "moba", "Moba"},
     {Battle_GlobalMoba, Lock::Competition_GlobalMoba, true, 3, "globalmoba", "GlobalMoba"},
     {Battle_ShowDownSingleBounty, Lock::Competition_ShowDownSingleBounty, false, 8, "showdownsinglebounty",
      "ShowdownSingleBounty"}}};

const BattleTypeTabData* BattleTypeTabData::find(ContentType type) {
    const auto found = std::ranges::find(Datas, type, &BattleTypeTabData::contentType);
    // The pointer leads into the static table, so the caller must not delete it.
    return found == Datas.end() ? nullptr : &*found;
}
std::string BattleTypeTabData::GetContentTypeText(ContentType type) {
    const BattleTypeTabData* const mode = find(type);
    return mode ? LocalStringMgr::getString("fieldnames", mode->name) : std::string();
}

bool BattleTypeTabData::isSame(const ITabData& other) const {
    const auto* const mode = dynamic_cast<const BattleTypeTabData*>(&other);
    return mode && mode->contentType == contentType;
}

} // namespace game
