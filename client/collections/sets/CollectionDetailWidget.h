#pragma once

#include <functional>
#include <memory>

#include "client/ui/drag/TestClick.h"
#include "client/ui/routines/GlobalRoutine.h"
#include "client/ui/windows/Parts.h"

namespace game {

class CollectionData;
class CollectionImprintWidget;

// One collection: what it brings, its places, to which the character gives things, and the button that
// completes it for gold once they are full.
class CollectionDetailWidget : public WidgetBase {
public:
    Ref<Button> Btn_Complete;
    Ref<SmartGrid> matGrid;     // CollectionMaterialWidget
    Ref<SmartGrid> abilityGrid; // AbilityElementWidget
    Ref<Label> tmp_title, tmp_price;
    Ref<Label> period, remainTime;              // see CollectionListItem
    Ref<CollectionImprintWidget> imprintWidget; // to give something for one place

    // None changes nothing. While a collection is celebrated the next one waits.
    void Set(const CollectionData* data);
    const CollectionData* data() const { return data_; }
    void OnImprint(const CollectionData& data, int32_t matIdx);
    void OnComplete();

    // Asks the server. What is done then hears whether it has worked, and may return what players wait for.
    using OnCompleted = std::function<GlobalRoutine(bool success)>;
    static void DoComplete(Component* who, const CollectionData& data, OnCompleted onCompleted);

    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    COMPONENT

private:
    bool allImprinted() const;
    void offerCompletion();
    // At its end, however that comes, the panel is free again.
    Routine obtaining(std::shared_ptr<void> atEnd);
    void endObtaining();

    const CollectionData* data_ = nullptr;
    const CollectionData* next_ = nullptr; // waits for the end of the celebration
    bool isObtaining_ = false;             // one is celebrated
    TestClick testClick_{3, 1};
};

} // namespace game
