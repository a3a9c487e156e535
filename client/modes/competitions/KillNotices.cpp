#include "client/modes/competitions/KillNotices.h"

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/stores/AvatarManager.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/widgets/texts/MonsterDescTool.h"
#include "engine/templates/Templates.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(ShowDownSingleKillPopUp, PopUpBase, storm, killer, target, killerIcon, targetIcon)
AUTHORED(KillNotices, Component, duration)

static void showFace(Image* portrait, const RaceType& race) {
    if (portrait) MonsterDescTool::SetPortraitIcon(portrait, race);
}

void showFighter(uint64_t uid, Label* name, Image* portrait) {
    GUIHelper::setText(name, "");
    GUIHelper::setSprite(portrait, TexturePath());
    if (uid == 0) return;
    const WorldProxy* const world = WorldProxy::instance();
    if (const Monster* const unit = world ? world->world().findMonster(uid) : nullptr) {
        GUIHelper::setText(name, MonsterDescTool::BuildName(*unit));
        showFace(portrait, unit->getInfo()->raceType);
    } else if (name) {
        AvatarManager::Get(uid, name, [name, portrait = Ref(portrait)](uint64_t, const auto& card) {
            if (!card) return;
            name->setText(card->teamName);
            showFace(portrait, card->raceType);
        });
    }
}

void ShowDownSingleKillPopUp::Set(uint64_t killerUid, uint64_t targetUid) {
    storm->setActive(killerUid == 0);
    for (Component* const each : {static_cast<Component*>(killer), static_cast<Component*>(killerIcon)})
        each->object()->setActive(killerUid != 0);
    showFighter(killerUid, killer, killerIcon);
    showFighter(targetUid, target, targetIcon);
}

void KillNotices::Show(uint64_t killerUid, uint64_t targetUid) {
    if (!notices_)
        notices_.emplace(*Templates::make<ShowDownSingleKillPopUp>("Ui/Widgets/KillNotice", object()));
    notices_->Create([=, this](ShowDownSingleKillPopUp& notice) {
        notice.object()->toLast();
        notice.Set(killerUid, targetUid);
        notice.Close(duration);
    });
}

} // namespace game
