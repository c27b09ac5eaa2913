#pragma once

#include <string>

class RefObject;

/** The account of the social network that is bound to the game's. `UserDefaults` keeps it. */
namespace SocialAccount
{
/** Empty when none is bound. */
std::string boundId();
std::string boundName();
/** Of the latest log-in, which may be another account. */
std::string loggedInId();

/**
 * Opens the network's log-in; the return from it is no new start of the game. When it ends well,
 * `FBUtilies::loginSucess` is posted. False when it could not begin.
 */
bool logIn();
/**
 * Binds the account of the latest log-in. The whole screen waits for the reply, which posts "UserBindOK", or
 * "UserBindCancel" with "fb".
 */
void bind(RefObject* asking);
} // namespace SocialAccount
