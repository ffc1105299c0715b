/*
 * Describes one row of texts, one row for each language. The members fill themselves: each
 * initializer reads its own field while the row is built, so there is no separate loading step.
 * InitLocalTextDataManager reads these rows from a resource, keeps them by Id and hands out the
 * one for the player's language.
 */
#pragma once

#include "engine/io/Row.h"

namespace game {

// The texts of one language that the game needs before its data is there.
struct DownLoadLanguagePrototype : engine::Row {
  // The same number as the Id of a LanguageKeyPrototype, by which GetCurPrototype finds the row.
  // When two rows share an Id, the later one replaces the earlier.
  int Id = Read("id", 1);
  // The quoted names are those of the fields in the data, mixed spelling included, so they can
  // only change together with it.
  std::string VERSION_MSG_VERSION_LOADING = Read("VERSION_MSG_VERSION_LOADING");
  std::string VERSION_MSG_VERSION_LOADING_INIT = Read("VERSION_MSG_VERSION_LOADING_INIT");
  std::string RELEASE_INTERNAL_RES = Read("RELEASE_INTERNAL_RES");
  std::string VERSION_MSG_UNZIP_BUNDLE_TIPS = Read("VERSION_MSG_UNZIP_BUNDLE_TIPS");
  std::string VERSIONUP_MSG_DOWN_VERSION_FILE = Read("VERSIONUP_MSG_DOWN_VERSION_FILE");
  std::string VERSION_MSG_ENTER_GAME_STORE_UPDATE_GAME = Read("VERSION_MSG_ENTER_GAME_STORE_UPDATE_GAME");
  std::string VERSION_MSG_VERSION_XML_START = Read("VERSION_MSG_VERSION_XML_START");
  std::string VERSIONUP_MSG_VERSIONUP_FINISH = Read("VERSIONUP_MSG_VERSIONUP_FINISH");
  std::string VERSION_MSG_VERSION_FILE_NO_SAVE = Read("VERSION_MSG_VERSION_FILE_NO_SAVE");
  std::string VERSION_MSG_VERSION_LOADING_RETRY = Read("VERSION_MSG_VERSION_LOADING_RETRY");
  std::string Ad_Policy_Title = Read("Ad_Policy_Title");
  std::string PlayerSettings_PrivacyPolicy = Read("PlayerSettings_PrivacyPolicy");
  std::string PlayerSettings_termsofuse = Read("PlayerSettings_termsofuse");
  std::string PlayerSettings_Version = Read("PlayerSettings_Version");
  std::string Sure = Read("Sure");
  std::string Ad_Policy_Desc = Read("Ad_Policy_Desc");
  std::string ServerUpdate_Title = Read("ServerUpdate_Title");
  std::string ServerUpdate_SubTitle = Read("ServerUpdate_SubTitle");
  std::string ServerUpdate_Content = Read("ServerUpdate_Content");
  std::string ServerUpdate_BtnDes = Read("ServerUpdate_BtnDes");
  std::string DownloadTips = Read("DownloadTips");
  std::string EndGame = Read("EndGame");
};

}  // namespace game
