/*
 * Times the masking of a made-up chat line against lists of made-up bad words.
 */
#include <benchmark/benchmark.h>

#include <random>

#include "core/text/BadWordMain.h"

namespace game {
namespace {

class TextMaker {
public:
    std::string word(int shortest, int longest) {
        std::string word;
        for (int left = shortest + upTo(longest - shortest); left > 0; --left)
            word += "aeioutnrslhd"[upTo(11)];
        return word;
    }

    std::string line(std::size_t length) {
        std::string line;
        while (line.size() < length) line += word(2, 9) + ' ';
        return line.substr(0, length);
    }

private:
    // Includes the upper bound: upTo(11) gives 0 to 11, one for each of the twelve letters, and
    // word(2, 9) has 2 to 9 letters.
    int upTo(int most) { return static_cast<int>(random_() % (most + 1)); }

    // The fixed seed makes runs comparable.
    std::mt19937 random_{1};
};

// A chat line takes time by its length, not by the number of bad words. Arguments: words, characters.
void BM_BadWordMask(benchmark::State& state) {
    TextMaker maker;
    // Drawn before the words, so that the line depends only on its length and is the same for 100
    // words as for 100'000.
    const std::string line = maker.line(state.range(1));
    std::string words;
    for (int64_t i = 0; i < state.range(0); ++i) words += maker.word(8, 12) + '\n';
    BadWordMain filter;
    filter.updateBadWords(words);
    for (auto _ : state) benchmark::DoNotOptimize(filter.checkAndConverter(line));
    state.SetBytesProcessed(state.iterations() * state.range(1));
}
BENCHMARK(BM_BadWordMask)->ArgsProduct({{100, 10'000, 100'000}, {50, 500}});

} // namespace
} // namespace game
