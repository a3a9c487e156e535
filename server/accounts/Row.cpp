/*
 * Turns what an object's sync writes into a row with an MD5 digest behind it, and back. Reading
 * checks the digest before the sync sees any content, and the sync must then use up the content
 * exactly. Writing syncs into a fresh buffer and replaces the row only when the content differs.
 */
#include "server/accounts/Row.h"

#include <algorithm>

#include "core/generic/Exception.h"
#include "sync/LongLists.h"
#include "sync/SynchronizerMem.h"
#include "sync/codec/Hash.h"

namespace game {

namespace {

constexpr std::size_t digestSize = 16; // behind the object

std::span<const uint8_t> contentOf(const Bytes& row) {
    // A row of 10 bytes gives min(10, 16), so the content is empty and the size cannot underflow.
    return std::span(row).first(row.size() - std::min(row.size(), digestSize));
}

} // namespace

bool Row::isWhole(const Bytes& row) {
    const auto content = contentOf(row);
    const auto digest = std::span(row).subspan(content.size());
    return Hash::MD5().Verify(content, 0, static_cast<int32_t>(content.size()), digest);
}

void Row::read(const Bytes& row, const Sync& sync) {
    const auto content = contentOf(row);
    if (!isWhole(row)) throw FormatException("it is damaged");
    const LongLists own;
    SynchronizerMem reader(content);
    sync(reader);
    if (reader.position() != static_cast<int32_t>(content.size())) throw FormatException("it is too long");
}

bool Row::write(Bytes& row, const Sync& sync) {
    SynchronizerMem writer(static_cast<int32_t>(row.size()) + 1024);
    sync(writer);
    Bytes now = writer.getBuffer();
    // An empty row is replaced even if the object writes nothing, and then holds the digest alone.
    if (!row.empty() && std::ranges::equal(now, contentOf(row))) return false;
    row = of(std::move(now));
    return true;
}

Bytes Row::of(Bytes content) {
    const Hash::Digest digest = Hash::MD5().Calc(content, 0, static_cast<int32_t>(content.size()));
    content.insert(content.end(), digest.bytes.begin(), digest.bytes.end());
    return content;
}

} // namespace game
