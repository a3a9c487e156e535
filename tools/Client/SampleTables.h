#pragma once

namespace game {

// The client loads its tables from the pack that its servers offer for download. Where none has come yet, it
// gets that of the sample game, made from the files in the program's folder "sampledata".
void useSampleTables();

} // namespace game
