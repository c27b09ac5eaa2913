/*
 * Shows the chat window on its different channels, and the menu for a single message. The kingdom
 * chat is opened once up front through readOnce. ChatFunView takes its message from m_countryList,
 * which must hold at least two entries by then, as the page asks for the one at index 1.
 */
#include "album/Album.h"

#include "controller/ChatController.h"
#include "view/popup/chat/ChatFunView.h"
#include "view/popup/chat/ChatView.h"

namespace
{
const Album::Pages pages = {
    {"ChatView", [](Album& a) { a.openPanel<ChatView>(ChatInfo::kingdomChat, "", 0); }},
    {"ChatView notice",
     [](Album& a)
     {
         // The panel gets half a second before its button is tapped.
         auto* panel = a.openPanel<ChatView>(ChatInfo::kingdomChat, "", 0);
         a.pass(500ms);
         a.tap(panel, "m_btnState");
     }},
    {"ChatView alliance", [](Album& a) { a.openPanel<ChatView>(ChatInfo::allianceChat, "", 0); }},
    {"ChatView board", [](Album& a) { a.openPanel<ChatView>(3, "a2", 0); }},
    {"ChatFunView", [](Album& a)
     { a.open<ChatFunView>(ChatController::getInstance()->m_countryList.at(1), ChatInfo::kingdomChat); }},
};

/** The game asks for the latest messages when the player first looks. */
void readOnce(Album& a)
{
    a.openPanel<ChatView>(ChatInfo::kingdomChat, "", 0);
    a.pass(1s);
}

const Album::Chapter chapter("chat", pages, {.begin = readOnce});
} // namespace
