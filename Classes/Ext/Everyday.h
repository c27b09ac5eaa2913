#pragma once

#include <string>
#include <string_view>
#include <vector>

class PlayerInfo;
class PopupBaseView;
class ToolInfo;
class ValueDict;

// What nearly every screen says, in one word each.

/** The screen is laid out for an HD tablet. */
bool isHD();
/** A length, a place or a size on a telephone, or the one on an HD tablet. */
template <class Phone, class Pad>
auto byScreen(Phone phone, Pad pad)
{
    return isHD() ? pad : phone;
}
/** How much larger an HD tablet shows what has a telephone's lengths; 1 on a telephone. */
float screenZoom();
/** Whoever plays. */
PlayerInfo& player();
/** In seconds, as the players of all kingdoms read it. */
int worldTime();
/** The server's own clock, in seconds. */
int serverTime();

/** The gold that the server says is left, if it does: takeGold(params, "remainGold"). */
void takeGold(const ValueDict* params, std::string_view key);
/** With too little gold the player is led to the store: if (!hasGold(price)) return. */
bool hasGold(int price);

/** A dialog over what is open. Null opens nothing, here and below. */
void openPopup(PopupBaseView* popup);
/** A full-screen panel, in place of the one that is open. */
void openPanel(PopupBaseView* panel);
/** A line that goes by itself: a text's id, and what stands in its places. */
void hint(const std::string& textId, const std::vector<std::string>& arguments = {});

/** What the player has done, in case that the tutorial waits for it. */
void tellGuide(const std::string& action);
/** What the player has done, under a name with a number in it, such as "BU_404_cd". */
void tellGuide(const std::string& stem, int number, const std::string& tail = "");

/** An unknown id gets an empty record; where that matters, `findTool` gives null. */
ToolInfo& toolOf(int itemId);
ToolInfo* findTool(int itemId);
