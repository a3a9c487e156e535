/*
 * Shows the card of a player or, in the same parts, a monster of the battle. SetAvatarInfo keeps
 * the card in _info, which the taps on photo and name read later, and then fills part after part;
 * SetMonster empties _info, so those taps do nothing for a monster. A template may leave parts
 * out, so a part is mostly filled only where EngineHelper::setActive has answered yes.
 */
#include "client/widgets/avatars/AvatarWidget.h"

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/assets/text/LabelLocalFormat.h"
#include "client/battle/view/WorldProxy.h"
#include "client/platform/PlatformUtil.h"
#include "client/texts/ChaoDescTool.h"
#include "client/texts/DeletedName.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/text/TextLinks.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/MonsterClassWidget.h"
#include "client/widgets/avatars/PhotoWidget.h"
#include "client/widgets/marks/ChaoMarkWidget.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "client/widgets/marks/NationWidget.h"
#include "core/settings/BuildSetting.h"
#include "messages/system/ServerCommand.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(AvatarWidget, AvatarWidgetBase, optional(Photo), optional(imgGender), optional(imgNation),
         optional(classWidget), optional(tmp_level), optional(tmp_name), optional(tmp_lastLoginTime),
         optional(tmp_guildname), optional(guildMark), optional(noGuild), optional(leaderMark),
         optional(loading), optional(chaoMark), setGrayOnOffline, levelNumberOnly, showOtherInfoWindow)

void AvatarWidget::onCreate() {
    // The flag is read here once, so switching it on later adds no tap; switching it off later
    // works, since openInfo asks again.
    if (Photo && showOtherInfoWindow) onClick(Photo, [this] { openInfo(); });
    if (tmp_name && Session::IsManager())
        onClick(tmp_name, [this] { testClick_.click([this] { inspect(); }); });
}

// --- The parts ---

TexturePath AvatarWidget::GetGenderIcon(int32_t gender) {
    static constexpr const char* icons[] = {"images/n_com/icon_man.png", "images/n_com/icon_women.png",
                                            "images/n_com/icon_other.png"};
    // 0 to 2 have an icon; -1 or 3 gives an empty path instead of a read outside the table.
    return gender >= 0 && gender < std::ssize(icons) ? TexturePath(icons[gender]) : TexturePath();
}

// An image in a corner of the photo.
static Image* makeBadge(PhotoWidget& photo, const char* name, Vector2 anchorMin, Vector2 anchorMax) {
    SceneObject* const badge = SceneObject::create(name, photo.object());
    Rect& place = Rect::of(*badge);
    place.pivot = Vector2::one;
    place.setAnchors(anchorMin, anchorMax);
    // Without a size of its own the badge is as large as its anchors say: from 0.7 to 1 on a photo
    // 100 wide makes 30, and it grows with the photo.
    place.setSizeDelta({});
    place.anchoredPosition = {-1, 1};
    auto* const image = badge->add<Image>();
    // Otherwise the badge would take the taps meant for the photo below it.
    image->catchesPointer = false;
    return image;
}

static bool isFlagAllowed() {
    const BuildStage stage = BuildSetting::runtimeStage();
    // This goes by the order of BuildStage: whatever stands between these two counts as well, also
    // a stage that is added there. On Android they show no flag.
    const bool isKorean = stage >= BuildStage::BIRCH && stage <= BuildStage::BIRCHGALAXYSTORE;
    return !isKorean || PlatformUtil::platform != Platform::Android;
}

void AvatarWidget::showPhoto(const AvatarGuildSchema& card) {
    if (!EngineHelper::setActive(Photo, true)) return;
    Photo->Set(&card);

    constexpr float smallest = 40; // on a smaller photo nobody sees them
    const bool isLarge = Rect::of(*Photo->object()).size().x >= smallest;
    // Made when first needed and kept for later cards, which only switch it. The size matters just
    // for making one: a badge from the template shows on a small photo too.
    if (!imgGender && card.gender >= 0 && isLarge)
        imgGender = makeBadge(*Photo, "gender", {0.7f, 0}, {1, 0.3f});
    if (EngineHelper::setActive(imgGender, card.gender >= 0))
        GUIHelper::setSprite(imgGender, GetGenderIcon(card.gender));

    const bool hasFlag = card.nation >= 0 && isFlagAllowed();
    if (!imgNation && hasFlag && isLarge) {
        Image* const flag = makeBadge(*Photo, "nation", {0.6f, 0.6f}, {1, 1});
        imgNation = flag->object()->add<NationWidget>();
        // The template fills in this reference elsewhere; a widget added by code has to get it
        // here, before Set is called.
        imgNation->img = flag;
    }
    if (EngineHelper::setActive(imgNation, hasFlag)) imgNation->Set(card);

    // Set either way, so that a card of somebody online takes away the grey of the one before.
    if (setGrayOnOffline) GUIHelper::setGrayScale(Photo->img, !card.online);
}

void AvatarWidget::SetLevel(int32_t level) {
    levelNumberOnly ? GUIHelper::setInt(tmp_level, level, true) : GUIHelper::setLevel(tmp_level, level);
}

void AvatarWidget::SetTeamName(const std::string& name) {
    if (EngineHelper::setActive(tmp_name, !name.empty())) GUIHelper::setText(tmp_name, name);
}

// A label with a format of its own takes the name as the parameter of that text, unless code sets
// its text; any other label shows the bare name.
static void showName(Label* label, const std::string& name) {
    auto* const form = label->object()->get<LabelLocalFormat>();
    form && !form->textSetByCode ? form->setParams({name}) : label->setText(name);
}

void AvatarWidget::showLastLogin(const AvatarGuildSchema& card) {
    if (card.online) {
        // The running time has to stop first, or its next update would write over the word for
        // online.
        UITimeUpdater::Stop(tmp_lastLoginTime);
        GUIHelper::setText(tmp_lastLoginTime, textOf("GuildWindow", "isonline"));
    } else if (card.lastLoginTime != 0) {
        UITimeUpdater::SetElapsedTime(tmp_lastLoginTime, card.lastLoginTime, true);
    } else {
        // 0 stands for no known time; clearing keeps the time of an earlier card from running on.
        UITimeUpdater::Clear(tmp_lastLoginTime);
    }
}

void AvatarWidget::showGuild(const AvatarGuildSchema& card) {
    const bool hasGuild = card.guildId != 0;
    EngineHelper::setActive(tmp_guildname, hasGuild);
    EngineHelper::setActive(guildMark, hasGuild);
    EngineHelper::setActive(noGuild, !hasGuild);
    // The id alone decides which parts are seen, but name and mark are filled in only when the
    // name has come too.
    if (!hasGuild || card.guildName.empty()) return;
    GUIHelper::setText(tmp_guildname, card.guildName);
    if (guildMark) guildMark->Set(card.guildId, card.guildMark);
}

// --- The whole card ---

void AvatarWidget::SetAvatarInfo(const std::shared_ptr<AvatarGuildSchema>& card) {
    if (!card) {
        // The order matters: clearing hides the name, and SetTeamName shows it again with the text
        // for a deleted player.
        ClearAvatarInfo(false);
        return SetTeamName(deletedName());
    }
    _info = card;
    EngineHelper::setActive(loading, false);
    showPhoto(*card);
    if (EngineHelper::setActive(tmp_level, true)) SetLevel(card->level);
    // Not by SetTeamName, which would write the name as it is: here the grade may colour it, and
    // the label may have a format around it.
    if (EngineHelper::setActive(tmp_name, !card->teamName.empty()))
        showName(tmp_name,
                 ChaoDescTool::ConvertTextToColorText(card->teamName, card->chaoGrade, true, "ffffff"));
    if (EngineHelper::setActive(classWidget, true)) classWidget->Set(card->raceType);
    showLastLogin(*card);
    showGuild(*card);
    EngineHelper::setActive(leaderMark, IsLeader);
    if (chaoMark) chaoMark->Set(card->chaoGrade);
}

// Leaves the widget as for somebody without a guild. The guild's name and the login time are
// emptied rather than hidden, and the argument has no effect.
void AvatarWidget::ClearAvatarInfo(bool) {
    _info = nullptr;
    // The casts give the list a single type, which references to different classes do not have.
    for (Component* const part : {static_cast<Component*>(Photo), static_cast<Component*>(tmp_name),
                                  static_cast<Component*>(imgGender), static_cast<Component*>(imgNation),
                                  static_cast<Component*>(tmp_level), static_cast<Component*>(classWidget),
                                  static_cast<Component*>(guildMark)})
        EngineHelper::setActive(part, false);
    EngineHelper::setActive(loading, false);
    EngineHelper::setActive(leaderMark, false);
    EngineHelper::setActive(noGuild, true);
    UITimeUpdater::Clear(tmp_lastLoginTime);
    GUIHelper::setText(tmp_guildname, "");
    if (chaoMark) chaoMark->Set(ChaoGrade::None);
}

void AvatarWidget::SetMonster(const Monster* monster) {
    reqTeamId = 0; // a card that comes later is no longer wanted
    // Everything is hidden first and only what a monster has comes back, so gender, flag and class
    // of an earlier card do not stay. Without a monster the widget remains empty.
    ClearAvatarInfo(false);
    if (!monster) return;
    const MonsterInfo& info = *monster->getInfo();
    if (EngineHelper::setActive(Photo, true)) Photo->SetRaceType(info.raceType);
    SetTeamName(MonsterDescTool::BuildName(*monster));
    if (EngineHelper::setActive(tmp_level, true)) GUIHelper::setLevel(tmp_level, info.level);
    // showGuild takes a card but reads only the guild's id, name and mark, so one with just these
    // is enough.
    AvatarGuildSchema guild;
    guild.guildId = info.guildId;
    guild.guildName = info.guildName;
    guild.guildMark = info.guildMark;
    showGuild(guild);
}

// A unit that the battle knows is shown from there. With uid 0, without a battle or for a unit it
// does not find, Set gets the uid instead.
void AvatarWidget::SetFighter(uint64_t uid) {
    const WorldProxy* const world = WorldProxy::instance();
    const Monster* const unit = world && uid != 0 ? world->world().findMonster(uid) : nullptr;
    unit ? SetMonster(unit) : Set(uid);
}

// --- Taps ---

void AvatarWidget::openInfo() {
    if (!_info || !showOtherInfoWindow) return;
    // A player of another server gets a message in place of the window.
    if (!isSameServerAvatar) return Toast::ShowMsg(Toast::Key("userinfo.notsameserver"));
    TextLinks::get().showOtherChrInfo(_info->teamId);
}

void AvatarWidget::inspect() {
    if (!_info) return;
    // Takes the id along instead of the widget: by the time of the answer the widget may show
    // another card or be gone, and the request still concerns the player who was asked about.
    const auto answered = [id = _info->teamId](MessageWindowResultType answer) {
        if (answer != MessageWindowResultType::Yes) return;
        NetMsg::CheatServerCommand request;
        request.cmd = "inspect";
        request.arg0 = toText(id);
        NetMsgExtension::Request(request, [](const NetMsg::CheatServerCommand::Result& reply) {
            Toast::ShowMsg(reply.msg.get());
        });
    };
    MessageWindow::ShowYesNo("inspect", answered, {_info->teamName});
}

} // namespace game
