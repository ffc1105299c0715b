#include "ui/BaseItemCell.h"

#include "battle/sim/UnitPrototype.h"
#include "data/ItemPrototype.h"
#include "data/ResourcePrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/io/Resources.h"
#include "engine/text/Language.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/auras/AuraPrototype.h"
#include "features/gear/EquipPrototype.h"
#include "features/heroes/TailorUnitPrototype.h"
#include "features/heroes/UnitCardPrototype.h"
#include "features/heroes/UnitSkinPrototype.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/profile/PlayerAvatarIconPrototype.h"
#include "features/profile/PlayerIconPrototype.h"
#include "features/relics/RelicPrototype.h"
#include "model/ChooseBoxData.h"
#include "model/EquipData.h"
#include "model/HeroData.h"
#include "model/ItemData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/StarComponent.h"
#include "ui/ToolTipHandler.h"

namespace game {

struct BaseItemCell::Look {
  std::string Icon, Portrait, Race;
  std::string Name, Description;  // terms
  int Quality = 1;
  int Stars = 0;
  int64_t Count = 0;  // 0 shows none
  bool IsFragment = false;
};

namespace {

enum Quality { Common = 1, Rare, Epic, Mascot };

// Of the player if he owns it, otherwise one as it would be given.
std::shared_ptr<const HeroData> HeroOf(const RewardData& reward) {
  auto owned = reward.HeroUUID != 0 ? PlayerData::Get().GetPlayerHero(reward.HeroUUID) : nullptr;
  if (owned) return owned;
  if (reward.RewardType == ERewardType::TailorUnit)
    if (const TailorUnitPrototype* row = TailorUnitDatas.Find(reward.RewardId))
      return HeroData::CreateALocalHeroDataByConfigId(
          {.HeroId = row->BaseUnit, .Level = row->Level, .Star = row->Star});
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(reward.RewardId);
  if (!unit) return nullptr;
  return HeroData::CreateALocalHeroDataByConfigId(
      {.HeroId = unit->BaseUnitId(), .Level = std::max(reward.Level, 1), .Star = std::max(reward.Star, 1)});
}

// Tells for whom a piece of gear is.
std::string MadeFor(const EquipPrototype& row) {
  using engine::Language;
  return engine::Replace(Language::Text("UI/Equip/EquipDes"), "{[A1]}", Language::Text(row.WearerTerm()));
}

bool IsHeroPiece(const ItemPrototype& item) {
  constexpr int piece = 2;
  return item.SubType == piece && item.Param.size() > 1;
}

// Tells who comes for them.
std::string CalledBy(const ItemPrototype& pieces) {
  const std::string* text = engine::Language::FindText("Item/Desc/Common/HeroPiece");
  const UnitPrototype* unit = Units.Find(pieces.Param[1]);
  const std::string* name = unit ? engine::Language::FindText(unit->LocKey) : nullptr;
  if (!text || !name) return pieces.DescKey;
  return engine::Replace(engine::Replace(*text, "{[A1]}", pieces.Param[0]), "{[A2]}", *name);
}

// Boxes of several peoples have none.
std::string RaceOfCamp(int camp) {
  auto race = static_cast<Race>(camp);
  return race >= Race::human && race <= Race::ice ? "race-" + engine::NameOf(race) : "";
}

}  // namespace

BaseItemCell::Look BaseItemCell::LookOf(const RewardData& reward) {
  int id = reward.RewardId;
  Look look{.Count = reward.Count};
  switch (reward.RewardType) {
    case ERewardType::ResourceType:
    case ERewardType::GuildExp:
    case ERewardType::GuildResource:
    case ERewardType::BattlePassExp:
    case ERewardType::PlayerExp: {
      bool isExperience = reward.RewardType == ERewardType::BattlePassExp ||
                          reward.RewardType == ERewardType::PlayerExp;  // whose kind is also the row
      const ResourcePrototype& row = ResourceDatas[isExperience ? static_cast<int>(reward.RewardType) : id];
      look.Icon = row.Icon;
      look.Name = row.NameKey;
      look.Description = row.DesKey;
      break;
    }
    case ERewardType::ItemType: {
      const ItemPrototype& item = ItemDatas[id];
      look.Icon = item.Icon;
      look.Name = item.NameKey;
      look.IsFragment = IsHeroPiece(item);
      look.Description = look.IsFragment ? CalledBy(item) : item.DescKey;
      look.Quality = item.Quality;
      break;
    }
    case ERewardType::HeroType:
    case ERewardType::TailorUnit:
      look.Count = 0;
      if (auto hero = HeroOf(reward)) {
        look.Portrait = hero->HeroIcon();
        look.Race = hero->UnitProto->RaceIcon();
        look.Name = hero->UnitProto->LocKey;
        look.Description = hero->UnitProto->UnitDescription;
        look.Quality = hero->UnitProto->Quality;
        look.Stars = hero->Star;
      }
      break;
    case ERewardType::Relic: {
      constexpr int lastOrdinaryQuality = 9;
      const RelicPrototype& relic = RelicDatas[id];
      look.Icon = relic.LittleIcon;
      look.Name = relic.NameKey;
      look.Description = relic.DesKey;
      look.Quality = relic.Quality > lastOrdinaryQuality ? Epic : Rare;
      break;
    }
    case ERewardType::AuraType: {
      const AuraPrototype& aura = AuraDatas[id];
      look.Icon = aura.Icon;
      look.Name = aura.NameKey;
      look.Description = aura.DesKey;
      break;
    }
    case ERewardType::Skin:
      look.Quality = Epic;
      if (const UnitSkinPrototype* skins = FindUnitSkinPrototype(id)) {
        auto place = std::ranges::find(skins->SkinIdList, id) - skins->SkinIdList.begin();
        const SkinLook skin = skins->Skin(static_cast<int>(place) + 1);
        look.Portrait = skin.Icon;
        look.Name = skin.Name;
        look.Description = skin.BonusText();
      }
      break;
    case ERewardType::Icon:
      look.Portrait = PlayerIconDatas[id].Icon;
      look.Description = "UI/Avatar";
      break;
    case ERewardType::HeroBox:
      look = LookOf(UnitCardDatas[id]);
      look.Count = reward.Count;
      break;
    case ERewardType::AvatarFrame: {
      auto layers = PlayerAvatarFrames::GetAvaterFrameIconName(id);
      if (!layers.empty()) look.Icon = layers.front();
      look.Description = PlayerAvatarIconDatas[id].Desc;
      break;
    }
    case ERewardType::Equip:
      look = LookOf(EquipData(id, 0));
      look.Count = reward.Count;
      break;
    default:
      break;
  }
  return look;
}

BaseItemCell::Look BaseItemCell::LookOf(const EquipData& equip) {
  return {.Icon = equip.GetEquipIcon(),
          .Race = equip.Proto->BelongHeroSp,  // of whoever alone can wear it
          .Name = equip.Proto->NameKey,
          .Description = MadeFor(*equip.Proto),
          .Quality = Rare};
}

BaseItemCell::Look BaseItemCell::LookOf(const UnitCardPrototype& box) {
  constexpr int oneHero = 1;
  Look look{.Portrait = "hero-unknown",
            .Race = RaceOfCamp(box.Camp),
            .Name = box.Name,
            .Description = box.Desc,
            .Quality = box.QualityLevel,
            .Stars = box.Stars};
  if (box.Type != oneHero) return look;
  auto inside = RewardManager::GetRewardDatas(box.Reward);
  if (auto hero = inside.empty() ? nullptr : HeroOf(inside.front())) look.Portrait = hero->HeroIcon();
  return look;
}

void BaseItemCell::SetData(const RewardData& reward) {
  Show(LookOf(reward));
}

void BaseItemCell::SetData(const ItemData& item) {
  SetData(RewardData(ERewardType::ItemType, item.ConfigId, item.Count));
}

void BaseItemCell::SetData(const EquipData& equip) {
  Show(LookOf(equip));
}

void BaseItemCell::SetData(const UnitCardPrototype& box) {
  Look look = LookOf(box);
  if (auto owned = PlayerData::Get().GetChooseBoxData(box.Id)) look.Count = owned->Count;
  Show(look);
}

void BaseItemCell::Show(const Look& look) {
  m_Quality = look.Quality;
  Frame->SetSpriteName(FrameOf(look.Quality));
  Icon->SetSpriteName(look.Icon);
  Portrait->SetSpriteName(look.Portrait);
  Race->SetSpriteName(look.Race);
  Fragment->Host()->SetActive(look.IsFragment);
  Stars->SetData(look.Stars);
  Tip->ToolTipKeyTitle = look.Name;
  Tip->ToolTipKeyText = look.Description;
  m_Count = look.Count;
  ShowPartOfCount(1);
  SetReceived(false);
  for (const auto& mark : {Glow, RedPoint, NewTip, UpTip}) mark->SetActive(false);
}

const char* BaseItemCell::FrameOf(const RewardData& reward) {
  return FrameOf(LookOf(reward).Quality);
}

const char* BaseItemCell::FrameOf(int quality) {
  switch (quality) {
    case Rare:
      return "frame-item-rare";
    case Epic:
      return "frame-item-epic";
    case Mascot:
      return "frame-item-mascot";
    default:
      return "frame-item-common";
  }
}

void BaseItemCell::ShowPartOfCount(float part) {
  auto shown = static_cast<int64_t>(static_cast<double>(m_Count) * part);
  Count->SetText(m_Count > 0 ? engine::Format("{0:n0}", shown) : "");
}

void BaseItemCell::SetReceived(bool isReceived) {
  Received->SetActive(isReceived);
  constexpr float dimmed = 0.6f;
  engine::Color color = isReceived ? engine::Color(dimmed, dimmed, dimmed) : engine::Color();
  Icon->SetColor(color);
  Portrait->SetColor(color);
}

void BaseItemCell::SetClickCB(engine::Callback<void(BaseItemCell*)> callback) {
  m_clickCb = std::move(callback);
}

void BaseItemCell::OnClick() {
  if (m_clickCb) m_clickCb(this);
}

void BaseItemCell::ShowAll(engine::ui::Layout& layout, const std::vector<RewardData>& rewards) {
  layout.Show(rewards, engine::Resources::Find<engine::SceneObject>("UI/BaseItemCell"),
              [](BaseItemCell& cell, const RewardData& reward) { cell.SetData(reward); });
}

REGISTER(BaseItemCell)

}  // namespace game
