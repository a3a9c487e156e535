#pragma once

namespace game {

// The client finds the sample game's texts, in its own language or else in English, and logs each that is
// missing when it would be shown. Tells whether a source has changed since the last time.
bool useSampleTexts();

} // namespace game
