#pragma once

#include <functional>
#include <string>
#include <type_traits>
#include <utility>
#include <vector>

namespace engine {

namespace detail {

// What all ordered maps share: entries linked in their order, and found by hash.
class OrderedMapBase {
 public:
  int Size() const { return m_Size; }
  bool IsEmpty() const { return m_Size == 0; }

 protected:
  struct Node {
    Node *Previous = nullptr, *Next = nullptr;  // in order
    Node* NextInBucket = nullptr;
    size_t Hash = 0;
  };

  OrderedMapBase() = default;
  OrderedMapBase(OrderedMapBase&& other) noexcept { Swap(other); }
  void Swap(OrderedMapBase& other) noexcept;

  Node* Bucket(size_t hash) const { return m_Buckets.empty() ? nullptr : m_Buckets[BucketIndex(hash)]; }
  void Append(Node* node, size_t hash);
  void Unlink(Node* node);
  void Forget();  // the nodes are gone

  template <class Key>
  [[noreturn]] static void ThrowMissing(const Key& key) {
    ThrowMissingText(KeyText(key));
  }
  template <class Key>
  [[noreturn]] static void ThrowDuplicate(const Key& key) {
    ThrowDuplicateText(KeyText(key));
  }

  Node *m_First = nullptr, *m_Last = nullptr;

 private:
  template <class Key>
  static std::string KeyText(const Key& key) {
    if constexpr (std::is_integral_v<Key>)
      return std::to_string(key);
    else if constexpr (std::is_enum_v<Key>)
      return std::to_string(static_cast<int>(key));
    else if constexpr (std::is_convertible_v<const Key&, std::string_view>)
      return std::string(std::string_view(key));
    else
      return "";
  }
  [[noreturn]] static void ThrowMissingText(const std::string& key);
  [[noreturn]] static void ThrowDuplicateText(const std::string& key);

  // Mixes the hash first: numbers are their own hashes, and often multiples of a thousand.
  size_t BucketIndex(size_t hash) const {
    hash *= 0x9E3779B97F4A7C15u;
    return (hash ^ hash >> 32) & (m_Buckets.size() - 1);
  }
  void PutIntoBucket(Node* node);
  void Rehash();

  std::vector<Node*> m_Buckets;  // a power of two of them, or none
  int m_Size = 0;
};

// Hashes keys: what std::hash knows, pairs, and records with a method `size_t Hash() const`.
template <class Key>
size_t HashOf(const Key& key) {
  if constexpr (requires { key.Hash(); }) {
    return key.Hash();
  } else if constexpr (requires { key.first, key.second; }) {
    return HashOf(key.first) * 0x9E3779B97F4A7C15u + HashOf(key.second);
  } else {
    return std::hash<Key>()(key);
  }
}

}  // namespace detail

// A map that is walked in the order in which its keys were first added:
//   for (auto& [id, hero] : heroes)
// Replacing a value keeps its place. Entries don't move in memory while they are in the map.
template <class Key, class Value>
class OrderedMap : public detail::OrderedMapBase {
  struct Entry;
  // Texts are looked up without making a std::string.
  using Wanted = std::conditional_t<std::is_same_v<Key, std::string>, std::string_view, const Key&>;

 public:
  using Pair = std::pair<const Key, Value>;

  template <class P>
  class IteratorOf {
   public:
    using value_type = Pair;
    using reference = P&;
    using pointer = P*;
    using difference_type = std::ptrdiff_t;
    using iterator_category = std::forward_iterator_tag;

    IteratorOf() = default;
    explicit IteratorOf(Node* node) : m_Node(node) {}
    P& operator*() const { return static_cast<Entry*>(m_Node)->Content; }
    P* operator->() const { return &**this; }
    IteratorOf& operator++() {
      m_Node = m_Node->Next;
      return *this;
    }
    IteratorOf operator++(int) { return IteratorOf(std::exchange(m_Node, m_Node->Next)); }
    bool operator==(const IteratorOf&) const = default;

   private:
    Node* m_Node = nullptr;
  };
  using value_type = Pair;
  using iterator = IteratorOf<Pair>;
  using const_iterator = IteratorOf<const Pair>;

  OrderedMap() = default;
  OrderedMap(std::initializer_list<Pair> pairs) {
    for (const Pair& pair : pairs) Add(pair.first, pair.second);
  }
  OrderedMap(const OrderedMap& other) : OrderedMapBase() {
    for (const Pair& pair : other) Insert(pair.first, pair.second);
  }
  OrderedMap(OrderedMap&& other) noexcept = default;
  OrderedMap& operator=(OrderedMap other) noexcept {
    Swap(other);
    return *this;
  }
  ~OrderedMap() { Clear(); }

  // The value, or none.
  Value* Find(Wanted key) {
    Entry* entry = FindEntry(key);
    return entry ? &entry->Content.second : nullptr;
  }
  const Value* Find(Wanted key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  bool Contains(Wanted key) const { return Find(key) != nullptr; }
  // Throws MissingKey.
  Value& At(Wanted key) {
    if (Value* value = Find(key)) return *value;
    ThrowMissing(key);
  }
  const Value& At(Wanted key) const { return const_cast<OrderedMap*>(this)->At(key); }
  Value ValueOr(Wanted key, Value fallback) const {
    const Value* value = Find(key);
    return value ? *value : std::move(fallback);
  }

  // Adds a default value when the key is missing.
  Value& operator[](Wanted key) {
    if (Value* value = Find(key)) return *value;
    return Insert(Key(key), Value());
  }
  void Set(Wanted key, Value value) {
    if (Value* present = Find(key))
      *present = std::move(value);
    else
      Insert(Key(key), std::move(value));
  }
  // Throws DuplicateKey when the key is there.
  Value& Add(Key key, Value value) {
    if (Contains(key)) ThrowDuplicate(key);
    return Insert(std::move(key), std::move(value));
  }
  // False when the key is there; its value stays.
  bool TryAdd(Key key, Value value) {
    if (Contains(key)) return false;
    Insert(std::move(key), std::move(value));
    return true;
  }

  // False when the key was not there.
  bool Remove(Wanted key) {
    Entry* entry = FindEntry(key);
    if (!entry) return false;
    Unlink(entry);
    delete entry;
    return true;
  }
  void Clear() {
    Node* node = m_First;
    Forget();
    while (node) delete static_cast<Entry*>(std::exchange(node, node->Next));
  }

  iterator begin() { return iterator(m_First); }
  iterator end() { return iterator(); }
  const_iterator begin() const { return const_iterator(m_First); }
  const_iterator end() const { return const_iterator(); }

  // Copies, to walk while the map changes.
  std::vector<std::pair<Key, Value>> Snapshot() const { return {begin(), end()}; }
  std::vector<Key> Keys() const {
    std::vector<Key> keys;
    for (const Pair& pair : *this) keys.push_back(pair.first);
    return keys;
  }
  std::vector<Value> Values() const {
    std::vector<Value> values;
    for (const Pair& pair : *this) values.push_back(pair.second);
    return values;
  }

 private:
  struct Entry : Node {
    Entry(Key key, Value value) : Content(std::move(key), std::move(value)) {}
    Pair Content;
  };

  Entry* FindEntry(Wanted key) const {
    size_t hash = detail::HashOf<std::remove_cvref_t<Wanted>>(key);
    for (Node* node = Bucket(hash); node; node = node->NextInBucket)
      if (node->Hash == hash && static_cast<Entry*>(node)->Content.first == key)
        return static_cast<Entry*>(node);
    return nullptr;
  }
  Value& Insert(Key key, Value value) {
    auto* entry = new Entry(std::move(key), std::move(value));
    Append(entry, detail::HashOf<std::remove_cvref_t<Wanted>>(entry->Content.first));
    return entry->Content.second;
  }
};

}  // namespace engine
