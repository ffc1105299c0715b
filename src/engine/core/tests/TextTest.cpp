/*
 * Checks how values become text and are read back, and how texts are split, trimmed, decoded and
 * hashed. ToText rounds for a reader, while ToExactText keeps enough digits for ParseNumber to
 * return the same number. The character tests go through CodePoints, once with sound text and once
 * with broken bytes.
 */
#include "engine/core/Text.h"

#include "engine/core/DateTime.h"
#include "engine/core/EnumTable.h"
#include "engine/core/Exceptions.h"
#include "engine/core/Format.h"
#include "engine/core/Hash.h"

namespace engine {

namespace {

using testing::ElementsAre;

// Epic leaves a gap, and 7 has no name at all: such a value is shown as its number.
ENUM(Rarity, Common, Epic = 4);

TEST(FormatTest, ValuesTakeTheListedForms) {
  struct Row {
    const char* Format;
    FormatValue Value;
    const char* Text;
  };
  // Without a format a float shows at most seven digits: 0.1f + 0.6f is 0.70000005 and reads 0.7,
  // and 12345678 loses its last digit. Halves go away from zero, so 0.125 as P0 is 13%. A number
  // rounded to zero loses its minus. Padding counts digits without the sign, so -1 as "00" is -01.
  // X shows a negative int by its 32 bits. An unknown format, or one for numbers given to a text,
  // changes nothing.
  const Row rows[] = {
      {"", 1500, "1500"},
      {"", std::numeric_limits<int64_t>::min(), "-9223372036854775808"},
      {"", std::numeric_limits<uint64_t>::max(), "18446744073709551615"},
      {"", true, "True"},
      {"", Rarity::Epic, "Epic"},
      {"", static_cast<Rarity>(7), "7"},
      {"", 0.7f, "0.7"},
      {"", 0.1f + 0.6f, "0.7"},
      {"", 12345678.f, "12345680"},
      {"", 0.1 + 0.2, "0.3"},
      {"", -0.f, "0"},
      {"", 0.000012f, "0.000012"},
      {"", std::numeric_limits<float>::quiet_NaN(), "NaN"},
      {"", -std::numeric_limits<double>::infinity(), "-Infinity"},
      {"D", 5, "5"},
      {"D4", 42, "0042"},
      {"00", -1, "-01"},
      {"00", 123, "123"},
      {"N0", 1234567, "1,234,567"},
      {"n0", -999.5, "-1,000"},
      {"N1", 999999.95, "1,000,000.0"},
      {"n0", 0.4f, "0"},
      {"F1", 0.25, "0.3"},
      {"F2", 2.675, "2.68"},  // a half to the reader, though a little less to the machine
      {"F2", -0.004, "0.00"},
      {"F0", 0.5, "1"},
      {"0.0", 3, "3.0"},
      {"0.#", 1.25, "1.3"},
      {"0.##", 1.5f, "1.5"},
      {"0.##", 2.001f, "2"},
      {"0.####", 0.00995, "0.01"},
      {"P0", 0.125, "13%"},
      {"P1", 0.125f, "12.5%"},
      {"0.##%", 0.125, "12.5%"},
      {"X2", uint8_t(10), "0A"},
      {"x2", 255, "ff"},
      {"X", -1, "FFFFFFFF"},
      {"X", std::numeric_limits<uint64_t>::max(), "FFFFFFFFFFFFFFFF"},
      {"nonsense", 5, "5"},
      {"N0", "text", "text"},
  };
  for (const Row& row : rows) EXPECT_EQ(ToText(row.Value, row.Format), row.Text) << row.Format;
}

TEST(FormatTest, OnlySoundPlaceholdersAreFilled) {
  EXPECT_EQ(Format("{1} , {0:n0}{1}", 1500, "a"), "a , 1,500a");
  EXPECT_EQ(Format("{0} {"), "{0} {");
  // Without a matching argument, a valid index or a closing brace, a placeholder stays as written.
  EXPECT_EQ(Format("{2} {-1} {name} {} {0", 1), "{2} {-1} {name} {} {0");
  // Doubled braces are no escape: the inner {0} is filled and the outer pair stays.
  EXPECT_EQ(Format("} {{0}} {99999999999}", 1), "} {1} {99999999999}");
  // Filled-in text isn't searched for placeholders again.
  EXPECT_EQ(Format("{0}", "{0}"), "{0}");
  // The format begins after the first colon, so it may hold more of them.
  EXPECT_EQ(Format("{0:HH:mm}", DateTime(2026, 1, 2, 3, 4, 5)), "03:04");
}

TEST(FormatTest, ExactTextReadsBackTheSameNumber) {
  EXPECT_EQ(ToExactText(1.f), "1");
  EXPECT_EQ(ToExactText(0.1f), "0.1");
  EXPECT_EQ(ToExactText(1000000.f), "1000000");
  // The first of these would read back as another number from its short form 0.7. The others lie
  // at the edges of what a float can hold.
  for (float value : {0.1f + 0.6f, 1e-30f, 16777217.f, -3.4028235e38f, 1e-45f})
    EXPECT_EQ(ParseNumber<float>(ToExactText(value)), value);
  for (double value : {0.1 + 0.2, 1e300, 5e-324, 123456789012345678.0})
    EXPECT_EQ(ParseNumber<double>(ToExactText(value)), value);
}

TEST(FormatTest, NumbersAreReadStrictlyOrWithAFallback) {
  EXPECT_EQ(ParseNumber<int>(" +12\n"), 12);
  EXPECT_EQ(ParseNumber<double>("-.5e1"), -5);
  for (const char* text : {"", " ", "1.5", "12a", "+-1", "0x10", "1 2"}) {
    EXPECT_THROW(ParseNumber<int>(text), NumberFormatError) << text;
    // With a fallback nothing is thrown, and the fallback's type decides what is read.
    EXPECT_EQ(ParseNumber(text, 7), 7) << text;
  }
  EXPECT_THROW(ParseNumber<float>("1,5"), NumberFormatError);
  EXPECT_THROW(ParseNumber<int>("2147483648"), Overflow);
  EXPECT_EQ(ParseNumber<int64_t>("2147483648", 0), 2147483648);
  // A number too small for the type becomes 0, one too large throws.
  EXPECT_EQ(ParseNumber<float>("1e-60"), 0);
  EXPECT_THROW(ParseNumber<float>("1e60"), Overflow);
}

TEST(TextTest, PiecesStayWhole) {
  EXPECT_THAT(Split("a,,b,", ","), ElementsAre("a", "", "b", ""));
  EXPECT_THAT(Split("", ","), ElementsAre(""));
  EXPECT_EQ(Join(Split("a, b", ", "), "|"), "a|b");
  // The search goes on behind each match, so the third letter is left over.
  EXPECT_EQ(Replace("aaa", "aa", "b"), "ba");
  EXPECT_EQ(Replace("abc", "", "x"), "abc");
  EXPECT_EQ(Trim("\t \u3000\u00A0 a \u00E4\u2003\r\n"), "a \u00E4");
  EXPECT_EQ(Trim(" \n"), "");
  EXPECT_EQ(ToLower("\u00DCBERMUT 7 \u0141"), "\u00FCbermut 7 \u0142");
  // The escape goes by bytes, so one umlaut gives two of them.
  EXPECT_EQ(UrlEscape("a b/\u00E4~"), "a%20b%2F%C3%A4~");
  EXPECT_TRUE(StartsWith("idle_2", "IDLE", Case::Ignored));
  EXPECT_FALSE(StartsWith("idle_2", "IDLE", Case::Exact));
  EXPECT_FALSE(StartsWith("id", "IDLE", Case::Ignored));
}

TEST(TextTest, CharactersAreCodePoints) {
  // One, two, three and four bytes long, so each length is decoded and encoded once.
  std::string text = "a\u00E4\u65E5\U0001F600";
  EXPECT_EQ(CountCodePoints(text), 4);
  EXPECT_EQ(CutCodePoints(text, 2), "a\u00E4");
  EXPECT_EQ(CutCodePoints(text, 9), text);
  EXPECT_EQ(CutCodePoints(text, -1), "");
  std::string copy;
  for (char32_t character : CodePoints(text)) AppendCodePoint(copy, character);
  EXPECT_EQ(copy, text);
}

TEST(TextTest, BrokenBytesReadAsReplacements) {
  // Cut off, overlong, a surrogate, beyond Unicode.
  for (std::string text : {"\xE6\x97", "\xC0\xAF", "\xED\xA0\x80", "\xF4\x90\x80\x80"}) {
    for (char32_t character : CodePoints(text)) EXPECT_EQ(character, 0xFFFDu);
    // After a broken byte, reading goes on at the next one. The surrogate ED A0 80 thus gives
    // three replacements, not one.
    EXPECT_EQ(CountCodePoints(text), static_cast<int>(text.size()));
  }
}

TEST(HashTest, DigestsAreLowerCaseHex) {
  EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(Md5(""), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Sha1("abc"), "a9993e364706816aba3e25717850c26c9cd0d89d");
  // The fixed 4 marks a random UUID, and the digit after the next dash, 8 to b, its variant.
  EXPECT_THAT(NewUuid(),
              testing::MatchesRegex("[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}"));
  EXPECT_NE(NewUuid(), NewUuid());
}

}  // namespace

}  // namespace engine
