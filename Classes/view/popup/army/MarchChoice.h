#pragma once

#include "model/WorldTypes.h"

#include <string>
#include <vector>

class CCAniNode;
class CCLabelQJ;
class Node;

/** What the march's popup and the formations' popup both do with the choice that `TroopsController` holds. */
namespace MarchChoice
{
enum class Offer
{
    atHome,
    withMarching
};

/** Begins with nobody chosen. Gives the ids on offer, the highest grade first. */
std::vector<std::string> begin(Offer offer);
/** Keeps the choice, and offers those who are there now. */
std::vector<std::string> followSoldiers(Offer offer);
/** Whoever has left meanwhile is no longer chosen. */
void dropAbsent();

/** Tells how many the controller has accepted. */
int choose(const std::string& soldierId, int count, const std::string& drillUuid);
int getChosen(const std::string& soldierId);
int getTotal();

/** Whether the target has room for only so many. */
bool isLimited(MarchMethodType marchKind);
/** From the chosen drill ground. */
int getCapacity(MarchMethodType marchKind, int limitNum);

/** A march that is enlarged shows its capacity in green; any other draws the eye to the items that do so. */
void showSizeBonus(CCAniNode* view, CCLabelQJ* capacity, const std::vector<Node*>& offer);
void openSizeItems();
void showHint(const std::string& text);
} // namespace MarchChoice
