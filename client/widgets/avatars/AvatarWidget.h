#pragma once

#include "client/ui/drag/TestClick.h"
#include "client/widgets/avatars/AvatarWidgetBase.h"
#include "core/assets/AssetPath.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

class ChaoMarkWidget;
class GuildMarkWidget;
class Monster;
class MonsterClassWidget;
class NationWidget;
class PhotoWidget;

// Another player as all lists, lines and notices show him:
//
//     Ref<AvatarWidget> avatar;
//     ...
//     avatar->Set(friend->id);
//
// A template has those of its parts that it wants; Ui/Widgets/AvatarWidget is the usual row. A tap on the
// photo opens what the player tells of himself.
class AvatarWidget : public AvatarWidgetBase {
public:
    // --- Each may be absent ---
    Ref<PhotoWidget> Photo;
    Ref<Image> imgGender; // these two are in the photo's corners where a template has no other place
    Ref<NationWidget> imgNation;
    Ref<MonsterClassWidget> classWidget;
    Ref<Label> tmp_level, tmp_name, tmp_lastLoginTime, tmp_guildname;
    Ref<GuildMarkWidget> guildMark;
    Ref<SceneObject> noGuild, leaderMark, loading;
    Ref<ChaoMarkWidget> chaoMark;

    bool setGrayOnOffline = false;
    bool levelNumberOnly = false; // "12", not "Lv.12"
    bool showOtherInfoWindow = true;
    bool IsLeader = false; // the mark is shown with the next card

    void SetAvatarInfo(const std::shared_ptr<AvatarGuildSchema>& card) override;
    void ClearAvatarInfo(bool isLoading) override;
    void SetTeamName(const std::string& name) override;
    void SetLevel(int32_t level);
    void SetMonster(const Monster* monster); // a unit of a battle, or none
    // Somebody of the battle at hand: by his unit or, once that has left, by his card. 0 is nobody.
    void SetFighter(uint64_t uid);

    static TexturePath GetGenderIcon(int32_t gender); // 0 male, 1 female, 2 other

    void onCreate() override;
    COMPONENT

private:
    void showPhoto(const AvatarGuildSchema& card);
    void showGuild(const AvatarGuildSchema& card);
    void showLastLogin(const AvatarGuildSchema& card);
    void openInfo();
    void inspect(); // for game masters

    TestClick testClick_{3, 1.0f};
};

} // namespace game
