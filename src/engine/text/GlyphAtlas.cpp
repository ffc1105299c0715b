/*
 * Draws each glyph once, packs it into shelves of one shared texture and remembers its place by
 * key. When no shelf has room, the atlas is enlarged up to LargestSize and emptied, and all
 * earlier places become void. Changed rows are gathered until TakeChangedRows hands them over.
 */
#include "engine/text/GlyphAtlas.h"

#include "engine/core/Static.h"
#include "engine/text/Typeface.h"

namespace engine {

namespace {

// Keeps neighbours apart when a text is drawn between pixels, turned or scaled.
constexpr int Margin = 1;
constexpr int LargestSize = 4096;  // every device can do it

}  // namespace

GlyphAtlas& GlyphAtlas::Get() {
  static Static<GlyphAtlas> atlas;
  return *atlas;
}

size_t GlyphAtlas::KeyHash::operator()(const Key& key) const {
  uint64_t number = uint64_t(key.Glyph) << 40 ^ uint64_t(key.Size) << 20 ^ uint64_t(key.OutlineWidth) << 4 ^
                    key.Shift ^ reinterpret_cast<uintptr_t>(key.Face);
  // Spreads the packed fields over all bits. Keys with equal hashes are still told apart by their
  // comparison.
  number *= 0x9E3779B97F4A7C15;
  return number ^ number >> 32;
}

const GlyphAtlas::Entry& GlyphAtlas::Find(const Key& key) {
  if (auto known = m_Entries.find(key); known != m_Entries.end()) return known->second;
  GlyphImage image = key.Face->Draw(key.Glyph, key.Size / 4.f, key.Shift / 4.f, key.OutlineWidth / 4.f);
  Entry entry;
  // Such a glyph would not fit even in an empty atlas of full size, and the loop below would never
  // end. It gets an empty entry instead.
  bool isTooLarge = std::max(image.Width, image.Height) > LargestSize - 2 * Margin;
  if (image.Width > 0 && image.Height > 0 && !isTooLarge) {
    entry.Width = image.Width + 2 * Margin;
    entry.Height = image.Height + 2 * Margin;
    entry.Left = image.Left - Margin;
    entry.Top = image.Top + Margin;
    while (!FindPlace(entry)) BeginAnew();
    Copy(image, entry);
  }
  // Stored only after the loop, because BeginAnew clears the entries. The returned reference holds
  // until the next such clearing.
  return m_Entries[key] = entry;
}

bool GlyphAtlas::FindPlace(Entry& entry) {
  // Rounds up to a multiple of 4, 13 to 16 for example, so that glyphs of similar height share a
  // shelf.
  int height = (entry.Height + 3) / 4 * 4;
  for (Shelf& shelf : m_Shelves) {
    if (shelf.Height != height || shelf.Used + entry.Width > m_Size) continue;
    entry.X = shelf.Used;
    entry.Y = shelf.Y;
    shelf.Used += entry.Width;
    return true;
  }
  int y = m_Shelves.empty() ? 0 : m_Shelves.back().Y + m_Shelves.back().Height;
  if (y + height > m_Size || entry.Width > m_Size) return false;
  m_Shelves.push_back({y, height, entry.Width});
  entry.X = 0;
  entry.Y = y;
  return true;
}

void GlyphAtlas::BeginAnew() {
  // At the largest size this only empties the atlas.
  m_Size = std::min(m_Size * 2, LargestSize);
  m_Pixels.assign(size_t(m_Size) * m_Size, 0);
  m_Shelves.clear();
  m_Entries.clear();
  m_ChangedFrom = 0;
  m_ChangedTo = m_Size;
  ++m_Version;
  // Comes last, so a listener that asks for a glyph already gets a place in the new atlas.
  Moved();
}

void GlyphAtlas::Copy(const GlyphImage& image, const Entry& entry) {
  for (int row = 0; row < image.Height; ++row)
    std::copy_n(image.Pixels.data() + size_t(row) * image.Width, image.Width,
                m_Pixels.data() + size_t(entry.Y + Margin + row) * m_Size + entry.X + Margin);
  m_ChangedFrom = std::min(m_ChangedFrom, entry.Y);
  m_ChangedTo = std::max(m_ChangedTo, entry.Y + entry.Height);
}

std::pair<int, int> GlyphAtlas::TakeChangedRows() {
  std::pair rows(m_ChangedFrom, m_ChangedTo);
  // First beyond end means that nothing has changed; Copy then widens the range with min and max.
  m_ChangedFrom = m_Size;
  m_ChangedTo = 0;
  return rows;
}

}  // namespace engine
