/*
 * Syncs tutorials and answers small questions about their pages: the sign of a direction on each
 * axis and the last page in use.
 */
#include "data/tutorials/TutorialInfoTable.h"

#include "sync/ISynchronizer.h"

namespace game {

void TutorialInfoData::sync(ISynchronizer& s) {
    s.syncenum("Id", Id);
    s.sync("disable", disabled);
    s.sync("isOverlay", isOverlay);
    s.syncenum("actionType", actionType);
    s.sync("pages", pages);
}

int32_t TutorialInfoTable::GetHorizontalDirection(TutorialHorizontalPositionType horizontalPositionType) {
    if (horizontalPositionType == TutorialHorizontalPositionType::Left) return -1;
    return horizontalPositionType == TutorialHorizontalPositionType::Right ? 1 : 0;
}

int32_t TutorialInfoTable::GetVerticalDirection(TutorialVerticalPositionType verticalPositionType) {
    // Up is positive here, so Top gives 1 and Bottom gives -1.
    if (verticalPositionType == TutorialVerticalPositionType::Top) return 1;
    return verticalPositionType == TutorialVerticalPositionType::Bottom ? -1 : 0;
}

int32_t TutorialInfoTable::GetLastPageIndex(std::span<const TutorialPageData> pages) {
    // The search runs backwards and stops before page 0, which is the answer either way. Of three
    // pages with the last one disabled it gives 1; an empty span starts at -1 and gives 0.
    for (auto index = static_cast<int32_t>(pages.size()) - 1; index > 0; --index) {
        if (!pages[index].disabled) return index;
    }
    return 0;
}

} // namespace game
