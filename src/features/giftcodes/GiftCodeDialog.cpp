#include "features/giftcodes/GiftCodeDialog.h"

#include "engine/core/Class.h"
#include "engine/ui/TextInput.h"
#include "giftCode.pb.h"
#include "model/RewardManager.h"

namespace game {

const Command<ReceiveRewardRequest, ReceiveRewardResponse> GiftCodeCommand(
    "giftCode.receiveReward", [](const auto& reply) { RewardManager::HandleRewardList(reply.reward()); });

void GiftCodeDialog::OnStart() {
  InputText->OnSubmit += engine::Bind<&GiftCodeDialog::OnClickYes>(this);
}

void GiftCodeDialog::OnClickYes() {
  if (InputText->Value().empty()) return;
  ReceiveRewardRequest request;
  request.set_code(InputText->Value());
  GiftCodeCommand.Send(request);
}

REGISTER(GiftCodeDialog)

}  // namespace game
