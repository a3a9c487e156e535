/*
 * Holds the sounds of the field as data: each entry pairs a name with the notes that make it up.
 * There is no logic here; a sound is changed by changing its numbers, and the synthesizer turns
 * the notes into samples. Most entries layer a few voices, such as a Thud for the weight of a blow
 * and Wind for the air around it.
 */
#include "tools/SampleAssets/sounds/SampleSound.h"

// What happens in fields and fights.
namespace game {

using enum Voice;

// A note reads voice, start, length, pitch, volume, slide; volume is 1 and slide 0 when left out.
// In fight/Spell the Flute climbs 14 keys from 62 to 76 while Wind sets in at 0.15 s and lasts
// until 0.5 s. Recording::play scales the whole sum, so a volume only weighs a note against the
// others of its sound. A late start is silence: fight/Fall waits 0.3 s, and the faint Wind in
// mining_ambiance stretches it to a full second.
static const SampleSound sounds[] = {
    // Steps: on earth, in armour, on paws; then of whoever runs on other ground
    {"steps/Earth", {{Thud, 0, 0.09f, 50}, {Wind, 0.01f, 0.08f, 84, 0.5f}}},
    {"steps/Plate", {{Thud, 0, 0.09f, 48}, {Wind, 0, 0.07f, 108, 0.4f}, {Bell, 0.02f, 0.12f, 93, 0.15f}}},
    {"steps/Paw", {{Thud, 0, 0.06f, 55}, {Wind, 0, 0.05f, 88, 0.4f}}},
    {"steps/Giant", {{Thud, 0, 0.3f, 38}, {Wind, 0.02f, 0.2f, 70, 0.4f}}},
    {"steps/Hoof", {{Thud, 0, 0.07f, 64}, {Thud, 0.1f, 0.07f, 60}}},

    // Blows and spells
    {"fight/Slash", {{Wind, 0, 0.2f, 96, 1, -10}}},
    {"fight/Club", {{Wind, 0, 0.26f, 76, 1, -8}}},
    {"fight/Bow", {{Pluck, 0, 0.12f, 55, 1, 5}, {Wind, 0.02f, 0.2f, 104, 0.5f}}},
    {"fight/Spell", {{Flute, 0, 0.35f, 62, 0.8f, 14}, {Wind, 0.15f, 0.35f, 90, 0.7f}}},
    {"fight/Pray", {{Bell, 0, 0.6f, 72}, {Bell, 0.08f, 0.6f, 76}, {Bell, 0.16f, 0.8f, 79}}},
    {"fight/Bite", {{Growl, 0, 0.18f, 43, 0.8f, 5}, {Thud, 0.14f, 0.08f, 67}}},
    {"fight/Shout", {{Growl, 0, 0.45f, 40, 1, -4}}},
    {"voice/OgreRoar",
     {{Growl, 0, 1, 33, 1, 6}, {Growl, 0.1f, 0.9f, 40, 0.6f, -5}, {Wind, 0, 0.8f, 76, 0.4f}}},
    {"fight/Howl", {{Flute, 0, 0.8f, 60, 1, 7}}},
    {"fight/Blast", {{Thud, 0, 0.5f, 45}, {Wind, 0, 0.6f, 72}}},
    {"fight/Hurt", {{Thud, 0, 0.12f, 57}}},
    {"fight/Fall", {{Thud, 0.3f, 0.3f, 43}, {Wind, 0.3f, 0.25f, 78, 0.5f}}},
    {"fight/Chirp", {{Flute, 0, 0.1f, 88, 1, 4}, {Flute, 0.13f, 0.12f, 91, 1, 3}}},
    {"critical", {{Thud, 0, 0.2f, 52}, {Bell, 0.01f, 0.45f, 91, 0.5f}}},

    // Work, over and over
    {"mining_ambiance", {{Thud, 0, 0.1f, 60}, {Bell, 0, 0.3f, 96, 0.4f}, {Wind, 0.8f, 0.2f, 60, 0.1f}}},
    {"fishing_ambiance", {{Wind, 0, 1.2f, 66, 0.5f, 4}, {Wind, 1, 1.3f, 69, 0.5f, -4}}},

    // Those who come and go
    {"field_entry", {{Flute, 0, 0.5f, 67}, {Bell, 0.2f, 0.8f, 79, 0.5f}}},
    {"warppoint", {{Flute, 0, 0.7f, 55, 0.8f, 19}, {Wind, 0.1f, 0.7f, 95, 0.5f}}},
    {"chaos_gate", {{Growl, 0, 0.8f, 36, 0.6f, 7}, {Flute, 0.2f, 0.7f, 60, 0.6f, 13}}},
    {"monster_respawn", {{Wind, 0, 0.35f, 80}, {Thud, 0.1f, 0.2f, 50, 0.5f}}},
    {"spawn_event_shop", {{Bell, 0, 0.3f, 76}, {Bell, 0.1f, 0.3f, 79}, {Bell, 0.2f, 0.7f, 84}}},
    {"raid_summon", {{Horn, 0, 0.5f, 50}, {Horn, 0.4f, 0.8f, 57}}},
    {"boss_warning", {{Horn, 0, 0.35f, 45}, {Horn, 0.45f, 0.35f, 45}, {Horn, 0.9f, 0.7f, 46}}},
    {"field_char_die", {{Flute, 0, 0.5f, 60}, {Flute, 0.35f, 0.9f, 55, 1, -2}}},
    {"field_char_die_ambiance", {{Pad, 0, 2, 43}, {Pad, 0, 2, 50, 0.6f}}},
    {"pvp_finding", {{Pluck, 0, 0.1f, 69}, {Pluck, 0.15f, 0.1f, 69}}},
    {"pvp_ready", {{Horn, 0, 0.2f, 60}, {Horn, 0.18f, 0.5f, 67}}},
    {"pvp_lose", {{Horn, 0, 0.3f, 60}, {Horn, 0.28f, 0.7f, 56}}}};

} // namespace game
