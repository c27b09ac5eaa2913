#pragma once

#include <string>

class ValueArray;

/**
 * The player's friends on the social network. The shell leaves its lists as JSON texts in `UserDefaults` and
 * posts `FBUtilies::friendsList` or `FBUtilies::invitableFriends`.
 *
 * A friend is a dictionary of texts: "id", "name", "picture" (an address) and "flag" ("1" for who plays).
 */
namespace SocialFriends
{
constexpr const char* installedKey = "installFriendsInfo";
constexpr const char* invitableKey = "inviteFriends";

/** Where the network shows everybody his picture. */
std::string pictureOf(const std::string& id);

/** Those who play, with pictures or without. Null for a text that is no list: what is shown stays then. */
ValueArray* installed(const std::string& text, bool withPictures);
/** Those who can be invited. Null likewise. */
ValueArray* invitable(const std::string& text);

/** Whether the latest request, once `FBUtilies::requestResult` is posted, has gone to them: one that was
 * cancelled or failed has no id. */
bool gotRequest();

/** An `FBFriendInfo` for each of the dictionaries. */
ValueArray* infosOf(const ValueArray* friends);
/** Fills a row of `FBFriendInfo` up to five, and always ends it with a place that invites. */
void addPlaceholders(ValueArray* row);
} // namespace SocialFriends
