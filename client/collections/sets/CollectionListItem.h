#pragma once

#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "client/widgets/UIInvalidationQueue.h"

namespace game {

class CollectionData;

// A collection in a list: what it takes and brings, and how far the character has come with it.
class CollectionListItem : public WidgetBase {
public:
    using Callback = std::function<void(const CollectionData&)>;

    Ref<Image> icon; // may be absent
    Ref<Label> tmp_name;
    Ref<SceneObject> completed, selected;
    Ref<SceneObject> notifier; // it can take something or be completed now
    Ref<Slider> progress;
    Ref<SmartGrid> materials;              // CollectionMaterialWidget
    std::vector<Ref<Image>> icons;         // of the abilities that it brings,
    std::vector<Ref<SceneObject>> iconBgs; // each on its ground
    Ref<Label> period, remainTime;
    Ref<UIInvalidationQueue> uiInvalidationQueue; // may be absent

    struct Shown {
        const CollectionData* data = nullptr;
        bool isSelected = false;
        bool hasNews = false; // see notifier
    };
    // The same collection again needs `force`. The action may be none.
    void Set(const Shown& shown, bool force, Callback callback = {});
    const CollectionData* data() const { return shown_.data; }

    // See PeriodLabels.
    static void InvalidatePeriod(Label* period, Label* remainTime, const CollectionData& data);

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showAbilities();
    void showMaterials();

    Shown shown_;
    Callback callback_;
};

} // namespace game
