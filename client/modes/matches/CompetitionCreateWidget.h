#pragma once

#include <memory>
#include <string>
#include <vector>

#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/quests/ContentType.h"

namespace game {

// How long a match may last.
class TimeTabData : public ITabData {
public:
    const int64_t time; // minutes

    explicit TimeTabData(int64_t minutes) : time(minutes) {}
    std::string getText() const override;
    bool isSame(const ITabData&) const override { return false; } // each room begins with the usual one
};

// A map on which the match may be fought.
class MapTabData : public ITabData {
public:
    const std::string fieldId;

    explicit MapTabData(std::string field) : fieldId(std::move(field)) {}
    std::string getText() const override;
    bool isSame(const ITabData&) const override { return false; }
};

// Opens a room for a match: its name, who may come, where it is fought, and in the team arena until when.
class CompetitionCreateWidget : public WidgetBase {
public:
    GAME_NESTED_ENUM(MobaTimeType, mins5 = 5, mins10 = 10, mins15 = 15, mins30 = 30)

    Ref<TextInput> inputTitle; // its hint is the title of a room that the player does not name
    Ref<TabMenu> isPublic;
    Ref<SceneObject> objPassword; // absent where all may come
    Ref<TextInput> inputPassword;
    Ref<TabMenuGroupWidget> mapSelect;
    Ref<SceneObject> objOption; // of the team arena
    Ref<TabMenuGroupWidget> timeSelect;
    Ref<TabMenu> tabScoreSuddenDeath; // it ends with a score
    Ref<TextInput> inputScoreSuddenDeath;
    Ref<Button> btnRoomCreate, btnCancel;

    void SetContentType(ContentType type);  // with the usual choices for that
    std::string GetSelectedFieldId() const; // empty for none

    void Show(bool show) override;
    void onCreate() override;
    COMPONENT

private:
    void setPublic(bool isOpenToAll);
    void setScoreMode(bool on);
    void OnRoomCreate();

    ContentType contentType_ = ContentType::None;
};

} // namespace game
