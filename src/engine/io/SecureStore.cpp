/*
 * Keeps texts under keys in one encrypted JSON object on the disk. Nothing stays in memory between
 * calls: ReadAll decrypts the whole file, and Set and Delete change one member and have WriteAll
 * encrypt everything again. Crypt serves both directions and works in place.
 */
#include "engine/io/SecureStore.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include "engine/core/Console.h"
#include "engine/io/Files.h"
#include "engine/io/Json.h"

namespace engine {

namespace {

// The file holds a nonce, the checksum and the encrypted JSON text. Its key lies beside it; both can be read
// by the player's account only, which is as far as a desktop without a key ring goes.
constexpr size_t KeySize = 32, NonceSize = 12, TagSize = 16;

std::string Path(const char* ending) {
  return Files::PersistentFolder() + "/secure." + ending;
}

std::string RandomBytes(size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), static_cast<int>(count)) != 1)
    throw EngineException("no random bytes");
  return bytes;
}

unsigned char* Bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}

enum class Direction { Decrypt, Encrypt };

// AES-256-GCM. The tag is made, or compared. False when the text was not encrypted with this key.
bool Crypt(Direction direction, std::string key, std::string nonce, std::string& tag, std::string& text) {
  // Key and nonce are copies because Bytes needs texts that can be changed. The unique_ptr frees
  // the cipher on each way out.
  std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> cipher(EVP_CIPHER_CTX_new(),
                                                                         EVP_CIPHER_CTX_free);
  int size = 0;
  bool isEncrypting = direction == Direction::Encrypt;
  // The order matters: for decrypting, the tag must be set before the final step, which compares
  // it; for encrypting, it exists only after that step. The text is overwritten before the
  // comparison, so after false it must not be used. The nonce has the 12 bytes that OpenSSL
  // expects for GCM by default.
  return EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Bytes(key), Bytes(nonce),
                           isEncrypting) == 1 &&
         EVP_CipherUpdate(cipher.get(), Bytes(text), &size, Bytes(text), static_cast<int>(text.size())) ==
             1 &&
         (isEncrypting ||
          EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, TagSize, Bytes(tag)) == 1) &&
         EVP_CipherFinal_ex(cipher.get(), nullptr, &size) == 1 &&
         (!isEncrypting || EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, TagSize, Bytes(tag)) == 1);
}

Json ReadAll() {
  // A store that was not written yet is empty, and no error.
  if (!Files::Exists(Path("store"))) return Json::NewObject();
  std::string file = Files::Read(Path("store")),
              key = Files::Exists(Path("key")) ? Files::Read(Path("key")) : "";
  // The lengths are checked first, since OpenSSL takes 32 bytes from the key whatever its size.
  // The nonce is in bytes 0 to 11, the tag in 12 to 27, and the text starts at 28.
  if (key.size() == KeySize && file.size() >= NonceSize + TagSize) {
    std::string tag = file.substr(NonceSize, TagSize), text = file.substr(NonceSize + TagSize);
    if (Crypt(Direction::Decrypt, key, file.substr(0, NonceSize), tag, text)) return Json::ParseOrEmpty(text);
  }
  // The unreadable file stays in place until the next Set replaces it.
  Console::Error("the secure store can't be read, and starts anew");
  return Json::NewObject();
}

void WriteAll(const Json& values) {
  std::string key = Files::Exists(Path("key")) ? Files::Read(Path("key")) : "";
  // A missing key, or one of the wrong length, is replaced, and written before the text that
  // depends on it. ReadAll could not have read a store with such a key either.
  if (key.size() != KeySize) Files::Write(Path("key"), key = RandomBytes(KeySize));
  // GCM must not see the same nonce twice under one key, so each writing draws a new one. The tag
  // needs its full size beforehand, because Crypt writes into it.
  std::string nonce = RandomBytes(NonceSize), tag(TagSize, '\0'), text = values.Write();
  if (!Crypt(Direction::Encrypt, key, nonce, tag, text))
    throw EngineException("the secure store can't be written");
  Files::Write(Path("store"), nonce + tag + text);
}

}  // namespace

std::string SecureStore::Text(const std::string& key) {
  return ReadAll().Text(key);
}

void SecureStore::Set(const std::string& key, const std::string& value) {
  Json values = ReadAll();
  values.Set(key, value);
  WriteAll(values);
}

void SecureStore::Delete(const std::string& key) {
  Json values = ReadAll();
  // Without such a key the file is left as it is.
  if (values.Remove(key)) WriteAll(values);
}

}  // namespace engine
