// What the server's replies about cards and photos make of the player's character.
#include "client/net/Replies.h"
#include "messages/character/Photos.h"
#include "messages/character/Profile.h"
#include "records/social/LicenseInfo.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

using namespace NetMsg;

void registered(TeamInfo& mine, const RegisterLicense& asked, const RegisterLicense::Result& reply) {
    asked.card(reply.license).writeTo(mine.team);
}

void photoChanged(TeamInfo& mine, const SetPhoto&, const SetPhoto::Notify& reply) {
    mine.team.photoUid = reply.photoUid;
}

const Replies cards(registered, photoChanged);

} // namespace
} // namespace game
