#pragma once

#include <cstdint>

// How many characters the text inputs take.
namespace game::TextLength {

constexpr int32_t TeamName = 12; // the name of a character
constexpr int32_t PetName = 12;
constexpr int32_t GuildName = 12;
constexpr int32_t GuildNotice = 70;
constexpr int32_t GuildChat = 70;
constexpr int32_t Chat = 70;
constexpr int32_t MailTitle = 30;
constexpr int32_t MailText = 200;

} // namespace game::TextLength
