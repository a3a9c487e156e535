#pragma once

#include <functional>
#include <vector>

#include "client/ui/lists/SmartGrid.h"
#include "client/ui/windows/WidgetBase.h"
#include "data/collections/FieldGuideTable.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

class TeamInfo;

// An entry of the field guide in the list.
class FieldGuideListItem : public Component {
public:
    Ref<Label> tmp_name;
    Ref<SceneObject> selected, completed; // the second one once its reward was taken
    Ref<SceneObject> notifier;            // as long as it waits to be taken
    Ref<Slider> progress;                 // by the targets that are done
    Ref<SmartGrid> thumbnails;
    std::vector<Ref<Image>> rewards; // only as many as there are of these

    void Set(const FieldGuideData& entry, bool isSelected);
    COMPONENT

private:
    void UpdateProgress(const FieldGuideData& entry);
};

// This week's entries of one type, as far as they are meant for the player's character. One is chosen.
class FieldGuideListWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid;
    Ref<SceneObject> nothing; // shown without entries; may be absent

    static FieldGuideTable::Rows offered(const TeamInfo& team, FieldGuideType type);

    void Set(FieldGuideType type, std::function<void()> onClick); // begins at the top
    // What was chosen stays so when there is nothing else. Null at first.
    const FieldGuideData* selected() const { return selected_; }
    void OnClicked(const FieldGuideData& entry);

    int32_t count() const override { return static_cast<int32_t>(datas_.size()); }
    const FieldGuideData& at(int32_t index) const { return *datas_.at(static_cast<std::size_t>(index)); }
    void Set(int32_t index, SceneObject& cell, bool force) override;
    void DoInvalidate() override;
    COMPONENT

private:
    void fill();

    FieldGuideType type_ = FieldGuideType::Hunt;
    std::function<void()> onClick_;
    FieldGuideTable::Rows datas_;
    const FieldGuideData* selected_ = nullptr;
};

} // namespace game
