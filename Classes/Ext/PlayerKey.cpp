/*
 * Puts the player's uid before the name: uid 42 and name music give 42music.
 */
#include "Ext/PlayerKey.h"

#include "Ext/Everyday.h"
#include "model/GlobalData.h"

std::string playerKey(const std::string& name)
{
    return player().uid + name;
}
