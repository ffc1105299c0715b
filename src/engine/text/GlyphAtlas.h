#pragma once

#include <unordered_map>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

namespace engine {

class Typeface;
struct GlyphImage;

// The one texture that all glyphs are drawn from: one byte of coverage for each pixel, the top row first.
class GlyphAtlas {
 public:
  static GlyphAtlas& Get();

  struct Key {
    const Typeface* Face;
    uint32_t Glyph;
    uint16_t Size, OutlineWidth;  // in quarters of a pixel
    uint8_t Shift;                // to the right, in quarters of a pixel
    bool operator==(const Key&) const = default;
  };
  struct Entry {
    // Where the picture lies in the texture; a margin of one clear pixel belongs to it. Empty for a glyph
    // that shows nothing.
    int X = 0, Y = 0, Width = 0, Height = 0;
    int Left = 0, Top = 0;  // from the glyph's origin to the upper left corner, y up
  };
  // Draws the glyph when it is first asked for.
  const Entry& Find(const Key& key);

  // Texture coordinates given before are void: the atlas was full and has begun anew. Every text that stays
  // on screen asks for its mesh again.
  Event<> Moved;
  int Version() const { return m_Version; }  // grows when they move

  bool IsEmpty() const { return m_Entries.empty(); }
  int Size() const { return m_Size; }  // of each side
  const std::vector<uint8_t>& Pixels() const { return m_Pixels; }
  // The rows that changed since the last call, first and end; for the copy on the graphics card.
  std::pair<int, int> TakeChangedRows();

 private:
  struct KeyHash {
    size_t operator()(const Key& key) const;
  };
  struct Shelf {
    int Y, Height, Used;
  };

  // A place for the entry on a shelf that is about as high as it; false when the texture is full.
  bool FindPlace(Entry& entry);
  void BeginAnew();
  void Copy(const GlyphImage& image, const Entry& entry);

  int m_Size = 2048;
  int m_Version = 0;
  std::vector<uint8_t> m_Pixels = std::vector<uint8_t>(m_Size * m_Size);
  std::vector<Shelf> m_Shelves;
  std::unordered_map<Key, Entry, KeyHash> m_Entries;
  int m_ChangedFrom = 0, m_ChangedTo = m_Size;
};

}  // namespace engine
