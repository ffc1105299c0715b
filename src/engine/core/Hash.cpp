/*
 * Produces lower-case hex text, either OpenSSL digests, for which Md5 and Sha1 just pick the
 * algorithm, or a random UUID.
 */
#include "engine/core/Hash.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "engine/core/Exceptions.h"

namespace engine {

namespace {

std::string ToHex(std::span<const uint8_t> bytes) {
  static constexpr char digits[] = "0123456789abcdef";
  std::string text;
  for (uint8_t byte : bytes) {
    text += digits[byte >> 4];
    text += digits[byte & 15];
  }
  return text;
}

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
  uint8_t digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  // EVP_Digest sets size to the bytes really written, 16 for MD5 and 20 for SHA-1.
  if (!EVP_Digest(bytes.data(), bytes.size(), digest, &size, kind, nullptr))
    throw NotSupported("this system's OpenSSL does not offer the digest");
  return ToHex({digest, size});
}

}  // namespace

std::string Md5(std::string_view bytes) {
  return Digest(bytes, EVP_md5());
}

std::string Sha1(std::string_view bytes) {
  return Digest(bytes, EVP_sha1());
}

std::string NewUuid() {
  uint8_t bytes[16];
  if (RAND_bytes(bytes, sizeof bytes) != 1) throw InvalidOperation("the system has no random numbers");
  // Byte 6 carries the version, 4, and byte 8 the variant, which leaves 122 random bits.
  bytes[6] = (bytes[6] & 0x0F) | 0x40;  // a random one
  bytes[8] = (bytes[8] & 0x3F) | 0x80;
  std::string text = ToHex(bytes);
  // The positions count the dashes already inserted, so they must ascend.
  for (int position : {8, 13, 18, 23}) text.insert(text.begin() + position, '-');
  return text;
}

}  // namespace engine
