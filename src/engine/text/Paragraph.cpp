/*
 * Turns one paragraph into glyphs. The constructor splits the text into runs of one direction,
 * typeface and script, shapes each with HarfBuzz and adds up the widths by character; with those
 * and Breaks a caller can choose lines, and Line then gives the glyphs of one from left to right.
 * Only a view of the text is kept, so the characters must outlive the paragraph. The HarfBuzz
 * buffer and the ICU line breaker are shared by all paragraphs, and each use sets them up anew.
 */
#include "engine/text/Paragraph.h"

#include <fribidi.h>
#include <hb.h>
#include <unicode/ubrk.h>
#include <unicode/uchar.h>

#include "engine/text/Font.h"
#include "engine/text/Language.h"
#include "engine/text/Typeface.h"

namespace engine {

namespace {

// The Hebrew block begins here, the first with letters that run right to left.
constexpr char32_t FirstRightToLeft = 0x590;

bool IsHangul(char32_t character) {
  return character >= 0xAC00 && character <= 0xD7A3;
}

// Accents, joiners and spaces are drawn by the font of the character before them.
bool FollowsFont(char32_t character) {
  if (character < 0x300) return character == ' ';
  return U_GET_GC_MASK(character) & U_GC_M_MASK ||
         u_hasBinaryProperty(character, UCHAR_DEFAULT_IGNORABLE_CODE_POINT);
}

// Chinese characters look different in each country; texts of other languages show the simplified ones.
hb_language_t LanguageFor(hb_script_t script) {
  const std::string& tag = Language::Tag();
  bool isEastAsian = tag.starts_with("zh") || tag == "ja" || tag == "ko";
  return hb_language_from_string(script == HB_SCRIPT_HAN && !isEastAsian ? "zh-Hans" : tag.c_str(), -1);
}

std::vector<hb_feature_t> FeaturesFor(hb_script_t script) {
  auto feature = [](hb_tag_t tag, uint32_t value) {
    return hb_feature_t{tag, value, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END};
  };
  // Digits as high as capitals: those of old books dance.
  std::vector<hb_feature_t> features{feature(HB_TAG('l', 'n', 'u', 'm'), 1)};
  // Each letter of these scripts keeps a glyph of its own, which effects on single letters count on.
  if (script == HB_SCRIPT_LATIN || script == HB_SCRIPT_CYRILLIC || script == HB_SCRIPT_GREEK)
    features.push_back(feature(HB_TAG('l', 'i', 'g', 'a'), 0));
  return features;
}

UBreakIterator* LineBreaker() {
  // Opened once, on first use. If that throws, the variable stays uninitialised and the next call
  // tries again.
  static UBreakIterator* breaker = [] {
    UErrorCode status = U_ZERO_ERROR;
    UBreakIterator* made = ubrk_open(UBRK_LINE, "en", nullptr, 0, &status);
    if (U_FAILURE(status))
      throw EngineException("no rules for line breaks: " + std::string(u_errorName(status)));
    return made;
  }();
  return breaker;
}

}  // namespace

bool IsWhiteSpace(char32_t character) {
  return character == ' ' ||
         (character >= 0x80 ? u_isUWhiteSpace(character) : character >= 9 && character <= 13);
}

Paragraph::Paragraph(std::u32string_view text, const Font& font, bool bold)
    : m_Text(text), m_Widths(text.size()) {
  FindRuns(font, bold);
  for (Run& run : m_Runs) {
    run.Glyphs = Shape(run);
    // A glyph counts for the first character it shows: in a letter and accent shaped together, the
    // letter gets the whole width and the accent keeps 0.
    for (const ShapedGlyph& glyph : run.Glyphs) m_Widths[glyph.Character] += glyph.Advance;
  }
}

std::vector<int8_t> Paragraph::FindLevels() {
  std::vector<int8_t> levels(m_Text.size());
  // Most simple texts end here, with level 0 throughout and m_Level left at 0, without asking
  // FriBidi.
  if (std::all_of(m_Text.begin(), m_Text.end(), [](char32_t c) { return c < FirstRightToLeft; }))
    return levels;
  auto* text = reinterpret_cast<const FriBidiChar*>(m_Text.data());
  std::vector<FriBidiCharType> types(m_Text.size());
  std::vector<FriBidiBracketType> brackets(m_Text.size());
  fribidi_get_bidi_types(text, Length(), types.data());
  fribidi_get_bracket_types(text, Length(), types.data(), brackets.data());
  // Neutral: the first character with a direction of its own decides that of the paragraph, and
  // the call below stores the outcome here.
  FriBidiParType direction = FRIBIDI_PAR_ON;
  // The result is the highest level plus one, so 0 can only mean failure.
  if (!fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), Length(), &direction,
                                           levels.data()))
    throw EngineException("no memory for a text that runs right to left");
  m_Level = FRIBIDI_IS_RTL(direction) ? 1 : 0;
  return levels;
}

void Paragraph::FindRuns(const Font& font, bool bold) {
  std::vector<int8_t> levels = FindLevels();
  hb_unicode_funcs_t* unicode = hb_unicode_funcs_get_default();
  for (int i = 0; i < Length(); ++i) {
    char32_t character = m_Text[i];
    Run* last = m_Runs.empty() ? nullptr : &m_Runs.back();
    const Typeface* face = last && FollowsFont(character) ? last->Face : font.FaceFor(character, bold);
    float scale = font.ScaleOf(face, bold);
    hb_script_t script = hb_unicode_script(unicode, character);
    bool isOfAnyScript = script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED;
    if (last && last->Level == levels[i] && last->Face == face) {
      // A run that began with digits, spaces or signs has no script yet and takes the first real
      // one. In "12 abc", with one typeface, the run starts as common and becomes Latin at 'a'; a
      // Cyrillic letter after that would start a new run.
      bool isLastOfAny = last->Script == HB_SCRIPT_COMMON;
      if (isOfAnyScript || isLastOfAny || last->Script == script) {
        if (isLastOfAny && !isOfAnyScript) last->Script = script;
        last->End = i + 1;
        continue;
      }
    }
    m_Runs.push_back({i, i + 1, levels[i], isOfAnyScript ? HB_SCRIPT_COMMON : script, face, scale, {}});
  }
}

std::vector<ShapedGlyph> Paragraph::Shape(const Run& run) const {
  static hb_buffer_t* buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  // The whole text is handed over with the run as a part of it, so letters at its edges can join
  // with their neighbours, as Arabic needs. It also makes the clusters count from the start of the
  // paragraph, so they index m_Text directly.
  hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(m_Text.data()), Length(), run.Begin,
                      run.End - run.Begin);
  auto script = static_cast<hb_script_t>(run.Script);
  // Odd levels run right to left. HarfBuzz gives such glyphs in the order they stand from left to
  // right, so Line need not turn them round.
  bool isRightToLeft = run.Level % 2 == 1;
  hb_buffer_set_direction(buffer, isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_script(buffer, script);
  hb_buffer_set_language(buffer, LanguageFor(script));
  std::vector<hb_feature_t> features = FeaturesFor(script);
  hb_shape(run.Face->Shaper(), buffer, features.data(), features.size());

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* positions = hb_buffer_get_glyph_positions(buffer, &count);
  // From the units of the typeface to ems of the font size: half of UnitsPerEm at scale 1 is 0.5.
  const float em = run.Scale / Typeface::UnitsPerEm;
  std::vector<ShapedGlyph> glyphs(count);
  // A character without a glyph takes no room.
  auto advance = [&](unsigned i) {
    return infos[i].codepoint == Typeface::Missing ? 0 : positions[i].x_advance;
  };
  for (unsigned i = 0; i < count; ++i)
    glyphs[i] = {run.Face,
                 run.Scale,
                 infos[i].codepoint,
                 static_cast<int>(infos[i].cluster),
                 isRightToLeft,
                 {positions[i].x_offset * em, positions[i].y_offset * em},
                 advance(i) * em};
  return glyphs;
}

const std::vector<bool>& Paragraph::Breaks() const {
  // Worked out on the first call and kept, as not every text needs it.
  if (!m_Breaks.empty() || m_Text.empty()) return m_Breaks;
  m_Breaks.resize(m_Text.size());
  std::u16string text;
  // ICU counts in UTF-16 units, and a character above 0xFFFF takes two. With such a character
  // before an "a", units 0 and 1 belong to character 0 and unit 2 to character 1.
  std::vector<int> characters;  // of each unit of the UTF-16 text
  for (int i = 0; i < Length(); ++i) {
    if (m_Text[i] > 0xFFFF) text += U16_LEAD(m_Text[i]);
    text += m_Text[i] > 0xFFFF ? U16_TRAIL(m_Text[i]) : static_cast<char16_t>(m_Text[i]);
    characters.resize(text.size(), i);
  }
  UErrorCode status = U_ZERO_ERROR;
  ubrk_setText(LineBreaker(), text.data(), static_cast<int>(text.size()), &status);
  for (int place = ubrk_next(LineBreaker()); place != UBRK_DONE; place = ubrk_next(LineBreaker())) {
    // The end of the text is a place too, but no character begins there.
    if (place >= static_cast<int>(text.size())) break;
    // The first place found is after 0, so there is a character before this one to look at.
    int character = characters[place];
    // Korean reads better in whole words.
    m_Breaks[character] = !(IsHangul(m_Text[character]) && IsHangul(m_Text[character - 1]));
  }
  return m_Breaks;
}

std::vector<ShapedGlyph> Paragraph::Line(int begin, int end) const {
  // White space at the end of a line stands where the paragraph ends, whatever comes before it.
  int endOfWords = end;
  // When every run has the level of the paragraph, the white space has it as well and need not be
  // split off.
  bool hasOneLevel =
      std::all_of(m_Runs.begin(), m_Runs.end(), [&](const Run& run) { return run.Level == m_Level; });
  while (!hasOneLevel && endOfWords > begin && IsWhiteSpace(m_Text[endOfWords - 1])) --endOfWords;

  std::vector<Run> parts;
  for (const Run& run : m_Runs) {
    for (auto [from, to, level] :
         {std::tuple(begin, endOfWords, run.Level), std::tuple(endOfWords, end, m_Level)}) {
      // The overlap of the run with the words or with the white space at the end; it is empty for
      // runs outside the line. The white space gets the level of the paragraph.
      Run part{std::max(run.Begin, from), std::min(run.End, to), level, run.Script, run.Face, run.Scale, {}};
      if (part.Begin >= part.End) continue;
      // A run that was cut, or whose level changed, is shaped again, since its glyphs may depend
      // on the neighbours and the direction.
      bool isWhole = part.Begin == run.Begin && part.End == run.End && part.Level == run.Level;
      part.Glyphs = isWhole ? run.Glyphs : Shape(part);
      parts.push_back(std::move(part));
    }
  }

  // From the highest level down to the lowest odd one, what is at that level or above is turned round.
  int highest = 0;
  for (const Run& part : parts) highest = std::max<int>(highest, part.Level);
  // Runs A, B, C, D with levels 0, 1, 2, 1: the pass for 2 turns C alone, and the pass for 1 turns
  // B C D, which gives A D C B. Only the order of runs changes.
  for (int level = highest; level > 0; --level) {
    auto isBelow = [level](const Run& part) { return part.Level < level; };
    for (auto from = parts.begin(); from != parts.end();) {
      from = std::find_if_not(from, parts.end(), isBelow);
      auto to = std::find_if(from, parts.end(), isBelow);
      std::reverse(from, to);
      from = to;
    }
  }

  std::vector<ShapedGlyph> line;
  for (const Run& part : parts) line.insert(line.end(), part.Glyphs.begin(), part.Glyphs.end());
  return line;
}

}  // namespace engine
