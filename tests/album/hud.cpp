/*
 * Shows the HUD plain, with its list open and crowded, in the default scene or on the world map.
 * The pages work on the one shared UIComponent instead of opening a view, so what a page changes
 * is still there for the next one. The crowded pages therefore come last.
 */
#include "Ext/Everyday.h"
#include "album/Album.h"

#include "controller/ChatController.h"
#include "controller/EnemyInfoController.h"
#include "controller/WorldController.h"
#include "model/ChatInfo.h"
#include "model/EnemyInfo.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
/** All that can show at once: a king whose city burns while enemies come, with mails and a long chat line. */
void crowd(Album&)
{
    GlobalData* data = GlobalData::shared();
    data->playerInfo.officer = "216000";
    // Counted from the present time, as is the enemy's arrival below, so both lie ahead whenever
    // the page runs.
    data->cityFireEndTime = WorldController::getInstance()->getTime() + 600000;
    data->mailCount.sysR = 12;
    EnemyInfo enemy;
    enemy.arrivalTime = worldTime() + 600;
    // Assigned, not appended, so there is one enemy even after the second crowded page.
    EnemyInfoController::getInstance()->m_enemyInfos = {enemy};

    ChatInfo message;
    message.senderName = "Wolfgang the Wanderer";
    message.asn = "OAKEN";
    message.vip = 12;
    message.seqId = 1;
    message.msg = "WWW, WHO WOULD WANT MY MAMMOTHS?";
    ChatController* chats = ChatController::getInstance();
    chats->m_lastCountryMsg = message;
    chats->m_countryList = {message};

    UIComponent* hud = UIComponent::getInstance();
    // The fields above were written directly, so the HUD is told to refresh once they are all in
    // place.
    hud->updateMailNum(nullptr);
    hud->changeChatChannel(0);
    hud->updateTime(0);
}

const Album::Pages pages = {
    {"UIComponent", [](Album&) {}},
    {"UIComponent list", [](Album&) { UIComponent::getInstance()->showDownList(); }},
    {"UIComponent map", [](Album&) { UIComponent::getInstance()->hideDownList(); },
     SceneController::sceneWorld},
    {"UIComponent map crowded", crowd, SceneController::sceneWorld},
    {"UIComponent crowded", crowd},
};

const Album::Chapter chapter("hud", pages);
} // namespace
