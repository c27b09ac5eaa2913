#pragma once

#include <string>

class ActivityEventInfo;
class ActivityEventObj;
class CCLabelQJ;
class Node;
class Sprite;
struct ShownReward;

// What the rows, banners and windows of the events have in common.

/** Between its first and its last second, both not counted. */
bool isRunning(const ActivityEventObj* event);
/** When it begins, or how long it goes on; "" once it has ended, and in its first second. */
std::string countdownOf(const ActivityEventObj* event);
/** The score event's phase and name. */
std::string titleOf(const ActivityEventInfo& score);

/** The script pack's, or a plain one with the event's name and that text. It is as large as a page. */
Node* createEventBanner(ActivityEventObj* event, const std::string& text);
namespace EventBanner
{
constexpr int width = 640;
constexpr int height = 357;
constexpr int padWidth = 1156;
constexpr int padHeight = 645;
} // namespace EventBanner

/** Large tablets: black on both sides of a banner of that width, which takes the touches there. */
void addCurtains(Node* holder, float bannerWidth, float curtainWidth, int touchPriority = 1);

/** A reward's picture, also of an item that is only in the downloaded pack. Larger ones shrink to the size.
 */
Sprite* createRewardPicture(const ShownReward& reward, int size, bool enlarge = false);

/** Free refreshes of an exchange are counted by the day. */
void beginExchangeDay(const std::string& eventId);

/** Centres a text in its box, or lets it scroll there when it is higher. The holder carries the text. */
void putTextInBox(Node* box, Node* holder, const CCLabelQJ* text);
