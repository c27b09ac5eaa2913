/*
 * Builds the dragon crystal counter from the "gameUILongJing" layout and a given amount.
 */
#include "view/popup/hud/UIComponentLongJing.h"

UIComponentLongJing* UIComponentLongJing::create(int crystals)
{
    return createWith<UIComponentLongJing>(&UIComponentLongJing::load, "gameUILongJing", crystals);
}
