#pragma once

#include <cstdint>
#include <span>
#include <string>

// Tells the operators' web pages who plays, in a way that nobody else can write (RFC 7519).
namespace game::JsonWebToken {

// The token that goes into an address. Empty when nobody is signed in, and in an edition without a key.
std::string getEncodedParamForRegion();

// Base64 for addresses: "-" and "_" for "+" and "/", and no "=" at the end.
std::string Base64UrlEncode(std::span<const uint8_t> bytes);

} // namespace game::JsonWebToken
