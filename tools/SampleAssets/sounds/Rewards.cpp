/*
 * Holds the sounds of rewards, luck and loss as a table of notes, each row entering itself into
 * the common list when it is constructed. No row gives a loop length, so it stays 0 and they are
 * not music.
 */
#include "tools/SampleAssets/sounds/SampleSound.h"

// What somebody hears who has won, found or lost something.
namespace game {

using enum Voice;

// Begins count from the start of the sound, not from the note before. In levelup the horns climb
// through 67, 72 and 76, and the bell starts together with the last one at 0.28, twelve keys or
// one octave above it, and rings until 1.38. In rsp_spinslot notes of 0.06 start 0.07 apart, so a
// short gap keeps the first two separate.
static const SampleSound sounds[] = {
    {"getitem", {{Pluck, 0, 0.15f, 76}, {Pluck, 0.06f, 0.25f, 83}}},
    {"getmoney", {{Bell, 0, 0.2f, 98}, {Bell, 0.06f, 0.3f, 102}}},
    {"levelup",
     {{Horn, 0, 0.25f, 67, 0.8f},
      {Horn, 0.14f, 0.25f, 72, 0.8f},
      {Horn, 0.28f, 0.8f, 76},
      {Bell, 0.28f, 1.1f, 88, 0.7f}}},
    {"skill_up", {{Bell, 0, 0.3f, 79}, {Bell, 0.08f, 0.3f, 83}, {Bell, 0.16f, 0.7f, 86}}},
    {"awake", {{Flute, 0, 0.5f, 60, 1, 12}, {Bell, 0.4f, 0.8f, 84}}},
    {"achieve_reward", {{Horn, 0, 0.2f, 72}, {Horn, 0.15f, 0.6f, 79}, {Bell, 0.15f, 0.8f, 91, 0.5f}}},
    {"daily_accept", {{Pluck, 0, 0.2f, 72}, {Pluck, 0.08f, 0.3f, 76}}},
    {"quest_reward_button_1", {{Bell, 0, 0.3f, 84}, {Bell, 0.08f, 0.5f, 91}}},
    {"quest_chapter_clear",
     {{Horn, 0, 0.25f, 60}, {Horn, 0.18f, 0.25f, 64}, {Horn, 0.36f, 0.25f, 67}, {Horn, 0.54f, 0.9f, 72}}},
    {"pet_venture_success", {{Pluck, 0, 0.15f, 79}, {Pluck, 0.08f, 0.15f, 84}, {Pluck, 0.16f, 0.3f, 88}}},
    {"fishing_success", {{Wind, 0, 0.25f, 95, 0.7f}, {Bell, 0.18f, 0.5f, 86}}},
    {"product_output", {{Thud, 0, 0.12f, 60}, {Bell, 0.1f, 0.4f, 84}}},
    {"carving_result", {{Wind, 0, 0.15f, 105, 0.5f}, {Bell, 0.12f, 0.6f, 83}}},

    // Games of chance
    {"randompick_normalwin", {{Bell, 0, 0.25f, 84}, {Bell, 0.09f, 0.25f, 88}, {Bell, 0.18f, 0.6f, 91}}},
    {"Gacha_animation_flip_rs", {{Wind, 0, 0.2f, 98, 0.8f}, {Bell, 0.12f, 0.9f, 95}}},
    {"rsp_spinslot", {{Pluck, 0, 0.06f, 88}, {Pluck, 0.07f, 0.06f, 86}, {Pluck, 0.14f, 0.06f, 88}}},
    {"rsp_win", {{Pluck, 0, 0.15f, 72}, {Pluck, 0.1f, 0.15f, 76}, {Pluck, 0.2f, 0.4f, 84}}},
    {"rsp_lose", {{Flute, 0, 0.25f, 67}, {Flute, 0.22f, 0.4f, 62, 1, -3}}},
    {"zozezizara_rolldice_loop", {{Thud, 0, 0.06f, 79}, {Thud, 0.09f, 0.06f, 76}, {Thud, 0.17f, 0.07f, 81}}},
    {"zozezizara_dice_open", {{Thud, 0, 0.1f, 69}, {Bell, 0.08f, 0.5f, 88}}},
    {"zozezizara_slime_move", {{Flute, 0, 0.16f, 52, 1, 9}}}};

} // namespace game
