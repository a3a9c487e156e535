#pragma once

namespace game {

// The client finds the sample game's texts, in its own language or else in English.
void useSampleTexts();

} // namespace game
