#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "client/ui/windows/WidgetBase.h"

namespace game {

class QuestChapterData;

// A chapter on the map, by the name of its field.
class QuestWorldMapPoint : public WidgetBase {
public:
    Ref<SceneObject> selected;
    Ref<Label> tmp_areaname;
    std::function<void(QuestWorldMapPoint&)> callback;

    void init(const QuestChapterData& shown);
    const std::string& fieldId() const;
    int32_t num() const; // of the chapter

    void OnClick();
    void onCreate() override;
    COMPONENT

private:
    const QuestChapterData* chapter_ = nullptr;
};

// The chapters of the story on a map. At first the one is selected to which the player has come.
class QuestWorldMapWidget : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> grid;
    std::function<void(const std::string& fieldId)> onPointSelected;

    const std::string& selectedFieldId() const { return selectedFieldId_; } // empty for none

    int32_t count() const override { return chapters_ ? static_cast<int32_t>(chapters_->size()) : 0; }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void DoInvalidate() override;
    COMPONENT

private:
    void setPoint(QuestWorldMapPoint& point, const QuestChapterData& chapter);
    void OnPointSelected(const QuestWorldMapPoint& point);

    std::string selectedFieldId_;
    std::optional<std::vector<const QuestChapterData*>> chapters_; // absent until it is first drawn
};

} // namespace game
