/*
 * Checks that Kept can hold a message that is only declared where the member is, and that it then
 * reads, copies and assigns like a plain member.
 */
#include "protocol/Kept.h"

class GetAllShopInfoResponse;

namespace {

// As a header would declare it, which doesn't include the message's.
struct Shop {
  game::Kept<::GetAllShopInfoResponse> Offers;
};

TEST(KeptTest, AMessageMayBeUnknownWhereItIsAMember) {
  auto shop = std::make_unique<Shop>();
  shop = nullptr;
}

}  // namespace

#include "shop.pb.h"

namespace {

TEST(KeptTest, ActsLikeAnOrdinaryMember) {
  Shop shop;
  EXPECT_EQ(std::as_const(shop).Offers->groupinfo_size(), 0);
  shop.Offers->add_groupinfo()->set_groupid(3);

  // The copy must own its message: replacing the original's afterwards has to leave group 3 in it.
  Shop copy = shop;
  shop.Offers = GetAllShopInfoResponse();
  EXPECT_EQ(shop.Offers->groupinfo_size(), 0);
  ASSERT_EQ(copy.Offers->groupinfo_size(), 1);
  EXPECT_EQ(copy.Offers->groupinfo(0).groupid(), 3);
}

}  // namespace
