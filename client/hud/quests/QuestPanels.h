#pragma once

#include <functional>
#include <string>

#include "client/ui/windows/Parts.h"
#include "client/ui/windows/WidgetBase.h"
#include "data/quests/QuestData.h"

namespace game {

// Quests of one category as cards. The character works on one of them at a time.
class QuestPanel : public WidgetBase {
public:
    Ref<SmartGrid> list; // of QuestListItem_QuestBig

    void OnAccept(const QuestData& quest);
    void OnDrop(const QuestData& quest);
    void DoInvalidate() override;
    COMPONENT

protected:
    virtual QuestCategory category() const { return QuestCategory::NotUse; }
};

// Lists the quests for which the character has scrolls.
class QuestPanel_Scroll : public QuestPanel, public SmartGrid::IDataProvider {
public:
    void Show(bool show) override;
    int32_t count() const override;
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    COMPONENT

protected:
    QuestCategory category() const override { return QuestCategory::Scroll; }
};

// Empty so far.
class QuestPanel_Daily : public QuestPanel {
public:
    void Show(bool show) override;
    COMPONENT

protected:
    QuestCategory category() const override { return QuestCategory::Daily; }
};

// Empty so far, as its presents are.
class QuestPanel_Weekly : public QuestPanel {
public:
    Ref<SmartGrid> presentGrid; // of QuestPresentItem

    void Show(bool show) override;
    void DoInvalidate() override {}
    COMPONENT

protected:
    QuestCategory category() const override { return QuestCategory::Weekly; }
};

// What the player gets for so many quests.
class QuestPresentItem : public Component {
public:
    Ref<Image> icon;
    Ref<Label> tmp_num, tmp_count;
    Ref<SceneObject> received, canReceive;

    void Set(int32_t idx, int32_t count, const std::string& rewardId, bool canBeReceived, bool wasReceived,
             std::function<void(int32_t idx)> action); // which a tap runs while it can be received
    void OnClick();
    void onCreate() override;
    COMPONENT

private:
    int32_t idx_ = 0;
    std::function<void(int32_t)> onReceive_;
};

} // namespace game
