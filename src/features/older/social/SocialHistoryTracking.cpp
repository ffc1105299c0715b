/*
 * Keeps counts for each friend in a list ordered by last use. The constructor restores the list,
 * GetTrackedMember finds or creates an entry, and SaveToPrefs writes them all. Changed counts
 * aren't saved by themselves, so the caller has to call SaveToPrefs afterwards.
 */
#include "features/older/social/SocialHistoryTracking.h"

#include "engine/io/Preferences.h"

namespace game {

using engine::Json;

namespace {

constexpr const char* Key = "_SocialHistory_";

}  // namespace

SocialHistoryTracking::SocialHistoryTracking() {
  for (const Json& saved : Json::ParseOrEmpty(engine::Preferences::Text(Key))["data"]) {
    SocialHistoryTrackedMember& member = m_Members.emplace_back();
    member.SnId = saved.Text("id");
    member.SnType = engine::FindEnum<SocialNetworkType>(saved.Text("tp")).value_or(SocialNetworkType::None);
    member.ReadCounts(saved["dt"]);
  }
}

SocialHistoryTrackedMember& SocialHistoryTracking::GetTrackedMember(const std::string& snId,
                                                                    SocialNetworkType snType) {
  auto known = std::ranges::find_if(m_Members, [&](const SocialHistoryTrackedMember& member) {
    // The same id in two networks means two entries.
    return member.SnId == snId && member.SnType == snType;
  });
  if (known == m_Members.end()) {
    known = m_Members.emplace(known);
    known->SnId = snId;
    known->SnType = snType;
  }
  // Splicing relinks the node without copying it, so references handed out earlier stay valid.
  // SaveToPrefs writes the list in this order.
  m_Members.splice(m_Members.begin(), m_Members, known);
  return m_Members.front();
}

void SocialHistoryTracking::SaveToPrefs() const {
  Json data = Json::NewList();
  for (const SocialHistoryTrackedMember& member : m_Members)
    data.Add(Json::NewObject(
        {{"id", member.SnId}, {"tp", engine::NameOf(member.SnType)}, {"dt", member.CountsToJson()}}));
  engine::Preferences::Set(Key, Json::NewObject({{"data", data}}).Write());
}

}  // namespace game
