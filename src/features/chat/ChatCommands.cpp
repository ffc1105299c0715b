/*
 * Connects the chat with the server: sends messages, takes in pushed ones, and fills the player's
 * chat at login. A push goes to FriendManager whole, and its guild messages go to ChatManager as
 * well.
 */
#include "features/chat/ChatCommands.h"

#include "chat.pb.h"
#include "features/chat/ChatManager.h"
#include "features/friends/FriendManager.h"
#include "init.pb.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "net/Push.h"

namespace game {

// What one says in the guild comes back as a push, like what others say.
const Command<SendChatMessageRequest> SendChatMessageCommand("chat.sendMessage", [](const auto& request,
                                                                                    const auto&) {
  // The words come from the request, as the reply isn't used.
  if (request.chattype() == PRIVATE_CHAT)
    PlayerData::Get().Record<FriendManager>().OnSent(request.targetuid(), request.content());
});

namespace {

const Push<::ChatMessagePush> said("chat.messagePush", [](const auto& push) {
  PlayerData& player = PlayerData::Get();
  player.Record<FriendManager>().OnPushChatMessage(push.chatmessage());
  for (const ::ChatMessage& message : push.chatmessage())
    if (message.type() == GUILD_CHAT) player.Record<ChatManager>().HandleNewChatMessage(message);
});

// Before anything new can come.
const LoginStep history(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  // AddMissed compares with the lines loaded here and then saves the channel, so loading must come
  // first; otherwise known lines would come twice and the kept ones be overwritten.
  player.Record<ChatManager>().LoadAllChatData();
});
const LoginStep missed(LoginStep::LoggedIn, [](PlayerData& player, const ::Init& state) {
  player.Record<ChatManager>().AddMissed(state.message());
});

}  // namespace

}  // namespace game
