#pragma once

namespace game {

// The client finds the sample game's texts, in its own language or else in English. Tells whether a source
// has changed since the last time.
bool useSampleTexts();

} // namespace game
