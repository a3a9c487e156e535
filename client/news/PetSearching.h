#pragma once

#include <memory>

#include "client/news/IGameNotificationItem.h"

namespace game {

class PetSchema;

// The character's pets that are out searching. It goes by the one that is back first, and tells when it is.
class PetSearching : public IGameNotificationItem {
public:
    const PetSchema* searchingPet() const { return searchingPet_.get(); } // null for none

    NotificationState GetState() const override;
    int32_t GetPriority() const override { return 1; }
    std::string GetTitle() const override;
    std::string GetDesc() const override;
    uint32_t GetEndTime() const override;
    void Update() override;
    void OnClick() override;

private:
    std::shared_ptr<PetSchema> searchingPet_;
    int32_t finishedCount_ = 0; // that are back and have not been looked after
};

} // namespace game
