#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/guild/window/GuildPage.h"
#include "client/ui/messages/GuideInfoWindow.h"
#include "data/quests/ContentType.h"
#include "records/guild/GuildContentSchema.h"

namespace game {

class FieldData;
class FieldInfoData;
class GuildRaidStoneWidget;
class TeamInfo;

// How a field stands that the guild can open.
struct GuildDungeonStatus {
    using State = GuildContentSchema::State;

    std::string name;
    std::string title, about; // of the chosen one
    State state = State::Empty;
    uint32_t playEnd = 0;  // USec, while it is open
    uint32_t restEnd = 0;  // USec, until it can be opened again
    int32_t openings = -1; // left for today; -1 where that does not count
    int32_t players = 0, places = 0;

    bool canOpen() const { return state == State::Empty || (state == State::Activated && openings > 0); }
};

// A page where those who lead the guild open a field with its sky-light, and all members go there.
class GuildDungeonPage : public GuildPage, public GuideInfoBtn::IDungeonDescriptor {
public:
    Ref<SmartGrid> grid;
    Ref<Label> tmp_NameTxt, tmp_DescTxt;
    Ref<GuildRaidStoneWidget> raidStone;
    Ref<SceneObject> ready, inCooltime, battle; // what the chosen field offers
    Ref<Label> tmp_duration, tmp_remainTimeToReset, tmp_remainTimeToPlay, tmp_participants;
    Ref<Button> Btn_Create, Btn_Enter;
    Ref<Button> Btn_Enter_Fake;  // for those who cannot open it: it says so
    Ref<SceneObject> fxCreate;   // when it has just been opened
    Ref<SceneObject> fxSummoned; // as long as it is open

    const FieldData* selected() const { return selected_; } // null before it was drawn
    void SetSelected(const FieldData& field);

    void OnCreate();
    void OnEnter();

    void Show(bool show) override;
    bool Close() override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    std::string Build(const std::string& key) override;
    COMPONENT

protected:
    // Texts of "toasts" for who cannot open one.
    struct Refusals {
        const char *incooltime, *insufficientstones, *reqlevel, *notmaster;
    };
    virtual const Refusals& refusals() const = 0;
    virtual ContentType content() const = 0;
    virtual std::vector<const FieldData*> fields() const = 0; // that it lists
    virtual GuildDungeonStatus statusOf(const FieldData& field) const = 0;
    virtual void load() = 0; // asks the server for them
    virtual void open(const FieldData& field) = 0;
    virtual void enter(const FieldData& field) = 0;
    virtual void showMore(const GuildDungeonStatus&) {} // of the chosen one

    void opened(); // by this player

private:
    void loadAnew();
    Routine watchPlayers(); // they come to the open field and leave it, and nobody tells
    void choose(const FieldData& field);
    void showSelected(const DataStore::Guild& guild);
    void offerWays(const DataStore::Guild& guild, const FieldInfoData& info,
                   const GuildDungeonStatus& status);

    const FieldData* selected_ = nullptr;
    std::weak_ptr<const TeamInfo> loadedAs_; // as whom the player has asked for them
};

// A field in the list of a GuildDungeonPage.
class GuildDungeonItemWidget : public Component {
public:
    Ref<Image> img;
    Ref<Label> tmp_NameTxt;
    Ref<SceneObject> activated, locked, summonable, bg_selected;
    Ref<Label> tmp_remainTime; // how long it is still open or rests, or what it costs

    void Set(const std::string& fieldId, const GuildDungeonStatus& status, bool isSelected);
    COMPONENT
};

} // namespace game
