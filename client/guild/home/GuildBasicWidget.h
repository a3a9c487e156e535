#pragma once

#include "client/guild/window/GuildPage.h"

namespace game {

class AvatarWidget;
class GuildMarkWidget;

// The home of a guild: what it is, its news, and the way into it or out of it. What other subjects have to
// add there is in `more`: a part called GuildUnionControls comes by itself.
class GuildBasicWidget : public GuildPage {
public:
    Ref<GuildMarkWidget> mark;
    Ref<Label> tmp_guildnameWithLevel; // with a LabelLocalFormat, like the activity
    Ref<AvatarWidget> masterAvatar;
    Ref<Label> tmp_memberType; // the player's own rank; hidden elsewhere
    Ref<Label> tmp_members, tmp_ranking, joinType, joinReqLevel, tmp_notice;
    Ref<Label> tmp_skylight, tmp_crystal, tmp_gold, tmp_topaz; // its funds
    Ref<Label> tmp_contribution, tmp_activePoint;
    Ref<Slider> contributionSlider, activePointSlider;
    Ref<SmartGrid> newsGrid;
    Ref<Button> Btn_Join, Btn_CancelJoin, Btn_Leave, Btn_Donate;
    Ref<Button> Btn_EditNotice; // for those who lead the guild
    Ref<Button> Btn_History;    // its past raids
    Ref<SceneObject> more;

    // Tells the server that a member has come today. The second call of a game day does nothing.
    static void AttendToGuild();

    void OnJoin();
    void OnLeave();
    void OnCancelJoin();

    void onChosen() override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showGuild(const DataStore::Guild& guild);
    void showGrowth(const GuildSchema& info);
    void showNews(const DataStore::Guild& guild);
    void offerWays(const DataStore::Guild& guild);

    GuildPages parts_{*this, more};
};

// A line of the guild's news.
class GuildNewsItem : public Component {
public:
    Ref<Label> tmp_msg, tmp_date;

    void Set(const GuildNewsSchema& news);
    void onCreate() override;
    COMPONENT
};

} // namespace game
