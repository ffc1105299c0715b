/*
 * Keeps each node in two structures: a doubly linked list that holds the order of adding, and a
 * singly linked chain per bucket for lookup by hash. Append and Unlink must change both together.
 */
#include "engine/core/OrderedMap.h"

#include "engine/core/Exceptions.h"

namespace engine::detail {

void OrderedMapBase::Swap(OrderedMapBase& other) noexcept {
  std::swap(m_First, other.m_First);
  std::swap(m_Last, other.m_Last);
  std::swap(m_Buckets, other.m_Buckets);
  std::swap(m_Size, other.m_Size);
}

void OrderedMapBase::Append(Node* node, size_t hash) {
  node->Hash = hash;
  node->Previous = m_Last;
  (m_Last ? m_Last->Next : m_First) = node;
  m_Last = node;
  ++m_Size;
  // Rehash walks the list, which already holds the new node. The ninth entry turns 8 buckets into
  // 16.
  if (static_cast<size_t>(m_Size) > m_Buckets.size())
    Rehash();
  else
    PutIntoBucket(node);
}

void OrderedMapBase::Rehash() {
  // Starting at 8 and doubling keeps the power of two that the mask in BucketIndex relies on.
  m_Buckets.assign(std::max<size_t>(8, m_Buckets.size() * 2), nullptr);
  for (Node* node = m_First; node; node = node->Next) PutIntoBucket(node);
}

void OrderedMapBase::PutIntoBucket(Node* node) {
  Node*& bucket = m_Buckets[BucketIndex(node->Hash)];
  node->NextInBucket = bucket;
  bucket = node;
}

void OrderedMapBase::Unlink(Node* node) {
  (node->Previous ? node->Previous->Next : m_First) = node->Next;
  (node->Next ? node->Next->Previous : m_Last) = node->Previous;
  Node** link = &m_Buckets[BucketIndex(node->Hash)];
  while (*link != node) link = &(*link)->NextInBucket;
  *link = node->NextInBucket;
  --m_Size;
}

// Clear must save m_First before this call, or it could not delete the nodes.
void OrderedMapBase::Forget() {
  m_First = m_Last = nullptr;
  m_Buckets.clear();
  m_Size = 0;
}

void OrderedMapBase::ThrowMissingText(const std::string& key) {
  throw MissingKey("the map has no key '" + key + "'");
}

void OrderedMapBase::ThrowDuplicateText(const std::string& key) {
  throw DuplicateKey("the map already has the key '" + key + "'");
}

}  // namespace engine::detail
