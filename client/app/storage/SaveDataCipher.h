#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "sync/codec/Hash.h"

namespace game {

// Keeps saved texts from being read or changed by hand. The form is that of every version of the client:
// TripleDES, keyed with the digest of a pass phrase, then Base64.
class SaveDataCipher {
public:
    explicit SaveDataCipher(std::string_view passPhrase) : key_(digestOf(passPhrase)) {}

    // The key under which the preferences have a text of this name.
    static std::string keyOf(std::string_view name);

    std::string encipher(std::string_view text) const;
    // None for a damaged text, and nearly always for one that was enciphered with another pass phrase.
    std::optional<std::string> decipher(std::string_view enciphered) const;

private:
    static Hash::Digest digestOf(std::string_view text);

    const Hash::Digest key_;
};

} // namespace game
