/*
 * Makes a profile card from the fields of a RegisterLicense request. The number comes from the
 * caller, since the request does not hold one.
 */
#include "messages/character/Profile.h"

namespace game::NetMsg {

LicenseInfo RegisterLicense::card(const Text& number) const {
    LicenseInfo card;
    card.license = number;
    card.photoUid = photoUid;
    card.gender = gender;
    card.nation = nation;
    card.age = age;
    card.address = address;
    card.prefs = prefs;
    return card;
}

} // namespace game::NetMsg
