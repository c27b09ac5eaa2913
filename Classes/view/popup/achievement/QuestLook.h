#pragma once

#include <string>

class Node;
class QuestInfo;

// What the views that show a quest have in common.

/** Its icon in the middle of the holder, with the second one in its lower right corner. */
void showQuestIcons(Node* holder, const QuestInfo& quest);

/** Of a bar, from 0 to 1. */
float reachedShare(double reached, double target);
/** 1,500/2,000, and never more than the target. */
std::string reachedText(double reached, double target);
/** At the end of a bar. */
void addBarGlow(Node* holder);

/** The kind of a `DropRdCCB`, or -1 when the quest shows no resource as its reward. */
int droppedResource(const QuestInfo& quest);
/** Lets it rain over the view. */
void dropResource(Node* view, int type);

// Three quests are done outside the city: on the app's page, on the fan page and in the gold store.
constexpr const char* rateAppQuest = "2900101";
constexpr const char* likePageQuest = "2900102";
constexpr const char* goldStoreQuest = "2900103";

bool isOutsideQuest(const std::string& id);
/** Opens the page of a quest that is still to be done there, and tells the server; false for all others. */
bool visitPage(const QuestInfo& quest);
/** Opens the gold store for the quest that asks for it; false for all others. */
bool visitGoldStore(const QuestInfo& quest);

/** The panel with all about the quest. */
void openQuestDetails(QuestInfo* quest);
