#include "engine/core/Text.h"
#include "engine/text/Language.h"
#include "features/mail/MailBoxDialog.h"
#include "gallery/DialogSample.h"
#include "mail.pb.h"
#include "model/PlayerData.h"

namespace gallery {

using namespace game;

const DialogSample<MailBoxDialog> mail([](MailBoxDialog& dialog) {
  constexpr int64_t now = 1'798'100'000'000, day = 86'400'000;
  GetAllMailResponse all;
  auto add = [&](int mailId, bool isReceived, const std::vector<std::vector<int>>& goods) {
    ::PlayerMail& mail = *all.add_mail();
    mail.set_uuid(all.mail_size());
    mail.set_mailid(mailId);
    mail.set_sendtime(now - all.mail_size() * day);
    mail.set_isreceive(isReceived);
    for (const std::vector<int>& thing : goods) {
      ::Reward& reward = *mail.mutable_rewardlist()->add_reward();
      reward.set_type(static_cast<::ERewardType>(thing[0]));
      reward.set_id(thing[1]);
      reward.set_rewardcount(thing[2]);
    }
  };
  add(105, false, {{::ResourceType, 2, 800}, {::ItemType, 2001, 2}, {::ItemType, 4001, 1}});
  add(1, false, {{::ResourceType, 1, 40}});
  add(108, true, {});
  add(109, true, {{::ResourceType, 1, 40}});
  add(101, false, {{::ResourceType, 1, 40}});
  auto write = [&](const std::string& title, const std::string& sender, const std::string& content) {
    ::PlayerMail& mail = *all.add_mail();
    mail.set_uuid(all.mail_size());
    mail.set_sendtime(now);
    mail.set_title(title);
    mail.set_sendname(sender);
    mail.set_content(content);
  };
  write("[FF0000]Bram[-]'s stew", "Bram Oatley", "I moved it. Inwards. 😋\\n\\nhttps://stew.example.org");
  // By the guild war, in the player's language.
  write(engine::Replace(engine::Language::Text("Letter/WarRound/Lost"), "{[Value]}", "The Kettle Choir Reserve"),
        engine::Language::Text("UI/Chat/GuildAssistant"), engine::Language::Text("Letter/WarRound"));
  PlayerData::Get().Record<MailManager>().HandleGetAllMail(all.mail());
  dialog.SetData();
  dialog.OnClickMailTitle(1);
});

}  // namespace gallery
