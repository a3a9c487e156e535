#pragma once

#include <functional>
#include <vector>

#include "client/ui/display/Progress.h"
#include "client/ui/windows/Parts.h"
#include "client/ui/windows/WidgetBase.h"

namespace game {

class QuestChapterData;
class QuestData;
enum class QuestCategory : int32_t;

// What a row of the list shows of a quest: how far the player is in it.
class QuestListItem_Quest : public WidgetBase {
public:
    Ref<TabMenu> activated;    // of what can be accepted: whether it was
    Ref<SceneObject> selected; // it is the one that is explained
    Ref<SceneObject> icon_clear, icon_noclear, complete;
    Ref<Label> tmp_title;
    Ref<Progress> progress;
    Ref<SceneObject> progressLabel;
    std::function<void()> onDetail;

    void Set(const QuestData* quest);
    void OnDetail();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    const QuestData* questData_ = nullptr;
};

class QuestListItem : public WidgetBase {
public:
    Ref<QuestListItem_Quest> questWidget;
    std::function<void(QuestListItem&)> onDetail;

    void SetQuest(const QuestData* quest, bool force);
    const QuestData* questData() const { return questData_; } // none for none

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    const QuestData* questData_ = nullptr;
};

// The quests of a chapter. A tap on one explains it.
class QuestList : public WidgetBase, public SmartGrid::IDataProvider {
public:
    Ref<SmartGrid> list;
    const QuestData* selectedQuest = nullptr; // none for none

    void Set(const QuestChapterData* chapter, QuestCategory category); // no chapter is an empty list
    void OnSelected(const QuestListItem& item);

    int32_t count() const override { return static_cast<int32_t>(_datas.size()); }
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    void DoInvalidate() override;
    COMPONENT

private:
    int32_t startRow() const;

    std::vector<const QuestData*> _datas;
    const QuestChapterData* _chapter = nullptr;
    QuestCategory _category{};
    bool _changed = false; // it shows something else than the last time
};

} // namespace game
