/*
 * Holds the short sounds of the interface as a table of notes. Constructing each row also puts a
 * copy of it into the list that SampleSound::all() returns, so nothing here has to be called.
 */
#include "tools/SampleAssets/sounds/SampleSound.h"

// What buttons, windows and messages say.
namespace game {

using enum Voice;

// A note gives its voice, begin, length and key, then its loudness where that matters. Notes may
// overlap: in message_box the second begins at 0.06 while the first lasts until 0.4. The name is
// that of the sound's file, so renaming a row renames the file too.
static const SampleSound sounds[] = {
    // Buttons
    {"btn", {{Pluck, 0, 0.09f, 84}}},
    {"btn_login", {{Pluck, 0, 0.2f, 72}, {Pluck, 0.07f, 0.3f, 79}}},
    {"option_mount_try_front", {{Pluck, 0, 0.09f, 79}, {Pluck, 0.05f, 0.1f, 84}}},
    {"option_mount_try_back", {{Pluck, 0, 0.09f, 84}, {Pluck, 0.05f, 0.1f, 79}}},
    {"point_count", {{Pluck, 0, 0.05f, 91}}},

    // Messages
    {"message_box", {{Bell, 0, 0.4f, 76}, {Bell, 0.06f, 0.4f, 83, 0.6f}}},
    {"toast_message", {{Bell, 0, 0.35f, 88, 0.8f}}},
    {"info_notification", {{Bell, 0, 0.4f, 79}, {Bell, 0.1f, 0.5f, 84}}},
    {"friend_notification", {{Bell, 0, 0.3f, 84}, {Bell, 0.09f, 0.3f, 88}, {Bell, 0.18f, 0.5f, 91}}},
    {"count_down", {{Pluck, 0, 0.12f, 76}}},
    {"skill_cooldown_complate", {{Bell, 0, 0.3f, 91, 0.7f}}},
    {"contents_unlock", {{Pluck, 0, 0.1f, 60}, {Bell, 0.1f, 0.5f, 79}, {Bell, 0.2f, 0.7f, 86}}},

    // Trade and things
    {"store_buy_single", {{Bell, 0, 0.25f, 96}, {Bell, 0.07f, 0.4f, 100}}},
    {"selling", {{Bell, 0, 0.25f, 100}, {Bell, 0.07f, 0.4f, 95}}},
    {"donation", {{Bell, 0, 0.2f, 95}, {Bell, 0.08f, 0.2f, 98}, {Flute, 0.16f, 0.4f, 79}}},
    {"castle_bidding", {{Thud, 0, 0.2f, 55}, {Thud, 0.22f, 0.25f, 55}}},
    {"equip_install", {{Thud, 0, 0.12f, 62}, {Wind, 0.02f, 0.12f, 100, 0.5f}, {Bell, 0.05f, 0.3f, 86, 0.3f}}},
    {"equip_release", {{Wind, 0, 0.14f, 96, 0.6f}, {Thud, 0.06f, 0.1f, 57}}},
    {"potionhp", {{Flute, 0, 0.1f, 64, 1, 7}, {Flute, 0.1f, 0.1f, 66, 1, 7}, {Flute, 0.2f, 0.16f, 69, 1, 7}}},
    {"potionmp",
     {{Flute, 0, 0.1f, 71, 1, 7}, {Flute, 0.1f, 0.1f, 73, 1, 7}, {Flute, 0.2f, 0.16f, 76, 1, 7}}}};

} // namespace game
