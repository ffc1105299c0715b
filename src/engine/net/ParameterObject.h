#pragma once

#include <map>
#include <memory>
#include <string>
#include <variant>

namespace engine {

// The named values that travel with a message of the session: bytes, texts, flags and further objects.
// Reading a key that is missing, or holds another kind of value, gives none.
class ParameterObject {
 public:
  struct Bytes {
    std::string Content;
  };
  using Value = std::variant<bool, std::string, Bytes, std::shared_ptr<const ParameterObject>>;

  ParameterObject& SetBool(std::string key, bool value);
  ParameterObject& SetText(std::string key, std::string value);
  // Bytes lie in a string, as protobuf writes and parses them.
  ParameterObject& SetBytes(std::string key, std::string value);
  ParameterObject& SetObject(std::string key, ParameterObject value);

  const bool* FindBool(std::string_view key) const;
  const std::string* FindText(std::string_view key) const;
  const std::string* FindBytes(std::string_view key) const;
  const ParameterObject* FindObject(std::string_view key) const;

  const std::map<std::string, Value, std::less<>>& Values() const { return m_Values; }

 private:
  std::map<std::string, Value, std::less<>> m_Values;
};

}  // namespace engine
