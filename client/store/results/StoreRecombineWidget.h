#pragma once

#include <cstdint>

#include "client/inventory/icons/ItemGradeWidget.h"
#include "client/ui/lists/ProviderSlot.h"
#include "client/ui/windows/Parts.h"

namespace game {

// Offers to combine more pets or vehicles, under what the last ones have become.
class StoreRecombineWidget : public Component {
public:
    class IRecombineWidget {
    public:
        virtual ~IRecombineWidget() = default;
        virtual GradeType GetGrade() const = 0;
        virtual int32_t GetCombineableCount() const = 0; // how often there are enough of them
        virtual void DoRecombine() = 0;
    };

    Ref<ItemGradeWidget> grade;
    Ref<Label> remainCount;
    Ref<Button> Btn_Confirm;

    void Set(ProviderSlot<IRecombineWidget> widget);

    void onCreate() override;
    COMPONENT

private:
    ProviderSlot<IRecombineWidget> recombineWidget_;
};

} // namespace game
