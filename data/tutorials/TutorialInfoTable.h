#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "core/generic/Enum.h"
#include "data/framework/DataTable.h"
#include "data/tutorials/TutorialInfoType.h"
#include "data/tutorials/TutorialPageData.h"

namespace game {

// Whether a page waits for the player to do what it says.
GAME_ENUM(TutorialActionType, Normal, UserInput)

// A tutorial. Each is a JSON file.
class TutorialInfoData : public IData<TutorialInfoType> {
public:
    TutorialInfoType Id = TutorialInfoType::None;
    bool disabled = false;
    bool isOverlay = false;
    TutorialActionType actionType = TutorialActionType::Normal;
    std::vector<TutorialPageData> pages; // in their order
    JSON_MEMBERS(Id, disabled, isOverlay, actionType, pages)

    TutorialInfoType GetId() const override { return Id; }
    void SetId(TutorialInfoType value) override { Id = value; }
    void sync(ISynchronizer& s) override;
};

class TutorialInfoTable : public DataTable<TutorialInfoData, TutorialInfoType> {
public:
    const TutorialInfoData* GetTutorialInfoData(TutorialInfoType id) const { return Get(id); }

    // -1 for left and bottom, 1 for right and top, 0 for the middle.
    static int32_t GetHorizontalDirection(TutorialHorizontalPositionType horizontalPositionType);
    static int32_t GetVerticalDirection(TutorialVerticalPositionType verticalPositionType);
    // Of the last page that is in use; 0 without one.
    static int32_t GetLastPageIndex(std::span<const TutorialPageData> pages);
};

} // namespace game
