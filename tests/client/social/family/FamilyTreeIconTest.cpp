/*
 * Checks that the icon of a family place ignores an answer that comes too late: the place is
 * filled, its holder leaves, and only then does the card that was asked about him arrive. The
 * place must go on showing that it is empty.
 */
#include "client/social/family/FamilyTreeIcon.h"

#include <gtest/gtest.h>

#include "client/net/stores/AvatarManager.h"
#include "client/net/stores/FamilyList.h"
#include "messages/character/Profile.h"
#include "records/guild/AvatarGuildSchema.h"
#include "tests/support/SampleData.h"
#include "tests/support/client/ServedClient.h"

namespace game {
namespace {

// The card of who had the place would write his name into it.
TEST(FamilyTreeIcon, ForgetsWhoHasLeft) {
    const SampleData data;
    ServedClient client;
    AvatarManager::StaticInit();
    Session::getTeamInfo()->team.Id = 1;
    const FamilySchema marriage(1, 2, FamilyState::ACCEPTED, FamilyMemberType::FATHER, 0, 0);
    FamilyList& family = *Session::instance()->familyList;
    family.Create(std::make_shared<NetMsg::Family>(&marriage, std::vector<std::shared_ptr<FamilySchema>>(),
                                                   [](uint64_t) { return false; }));
    auto& place = *Templates::make<FamilyTreeIcon>("Ui/Widgets/FamilyTreeIcon", client.canvas());
    place.id = FamilyTreeIcon::RelationType::Spouse;
    place.Set({});
    EXPECT_EQ(place.shownId(), 2u);
    family.Destroy(1);
    place.Set({});

    NetMsg::GetAvatarGuild::Result card;
    card.teamId = 2;
    card.avatar = std::make_shared<AvatarGuildSchema>();
    card.avatar->teamName = "Mira";
    // The number of the request about the spouse makes this card its answer, though it comes only
    // after the place was emptied.
    card.reqPacketIdx = client.asked<NetMsg::GetAvatarGuild>(1).back()->packetIdx;
    client.tell(card);
    EXPECT_EQ(place.icon->tmp_name->text, "Nobody yet");
}

} // namespace
} // namespace game
