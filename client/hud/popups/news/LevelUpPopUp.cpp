/*
 * Announces a new level of the character, of one of its jobs or of a guild's team. Each Show fills
 * in its own labels or pictures first and then leaves the rest to ShowForAWhile of the base.
 */
#include "client/hud/popups/news/LevelUpPopUp.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/texts/GuildDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/characters/JobType.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LevelUpPopUp, TimedPopUp, tmp_level)
AUTHORED(JobLevelUpPopUp, TimedPopUp, icon, tmp_level)
AUTHORED(GlobalMobaTeamLevelUpPopUp, TimedPopUp, soundKey, optional(imgTeamLevelUpGuild))

void LevelUpPopUp::Show(int32_t level) {
    GUIHelper::setInt(tmp_level, level, true);
    ShowForAWhile();
}

// The five crafting jobs share one icon. A job that is not listed gives null, so a new one needs a
// case here to get a picture.
static const char* iconOf(JobType job) {
    switch (job) {
        case JobType::Mining:
            return "icon/etc/icon_upbringing_mining.png";
        case JobType::Fishing:
            return "icon/etc/icon_upbringing_fishing.png";
        case JobType::Herbalism:
            return "icon/etc/icon_upbringing_farming.png";
        case JobType::Assistant:
            return "icon/etc/icon_upbringing_cook.png";
        case JobType::Blacksmithing:
        case JobType::Tailoring:
        case JobType::Alchemy:
        case JobType::Jewelcrafting:
        case JobType::Leatherworking:
            return "icon/etc/icon_upbringing_chrlevel.png";
        default:
            return nullptr;
    }
}
void JobLevelUpPopUp::Show(JobType job, int32_t level) {
    const char* const path = iconOf(job);
    // Set even without an icon, with an empty path, because a null pointer must not become a
    // TexturePath and the picture of an earlier job should not be kept.
    GUIHelper::setSprite(icon, path ? TexturePath(path) : TexturePath());
    GUIHelper::setInt(tmp_level, level);
    ShowForAWhile();
}

void GlobalMobaTeamLevelUpPopUp::Show(uint64_t guildMark) {
    if (!soundKey.empty()) SoundPlayer::PlaySfx(soundKey);
    // The template may leave this picture out, and then guildMark has no effect.
    if (imgTeamLevelUpGuild) GuildDescTool::SetGuildMark(imgTeamLevelUpGuild, guildMark);
    ShowForAWhile();
}

} // namespace game
