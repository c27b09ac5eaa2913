#pragma once

#include <string>

class RefObject;

// What a message of the chat leads to, from the replies that tell it.

/** "mail.read", with a battle that another player shares. Without a report the player gets a hint. */
void openSharedBattle(RefObject* result, const std::string& reportUid, const std::string& ownerUid,
                      bool slidesIn);
/** "mail.read", with what the scouts of another player saw. Without a report the player gets a hint. */
void openSharedScouting(RefObject* result, const std::string& reportUid, const std::string& ownerUid,
                        bool slidesIn);
/** "get.user.info": the page of that player's alliance, if he has one. */
void openAllianceOf(RefObject* result, bool closesOthers);
/** The finder of alliances, in place of all that is open, and without its own invitation to join one. */
void openAllianceFinder();
