/*
 * Plays the eagle's flight on entering the stage, hides it when the timeline completes, and plays
 * it again after a random pause.
 */
#include "scene/cropscene/EagleCCB.h"

#include "Ext/GUI/CCBLoadFile.h"

#include <cstdlib>

EagleCCB* EagleCCB::create()
{
    return createWith<EagleCCB>(&EagleCCB::initEagleCCB);
}

bool EagleCCB::initEagleCCB()
{
    CCBLoadFile("Eagle", this, this);
    return true;
}

void EagleCCB::onEnter()
{
    CCAniNode::onEnter();
    if (AnimationManager* timelines = getAnimationManager())
        timelines->setAnimationCompletedCallback(this, &EagleCCB::onPlayNext);
    onPlay(0);
}

void EagleCCB::onPlayNext()
{
    setVisible(false);
    // Pauses are multiples of 5 from 0 to 95 seconds: 47 % 20 is 7, so 35 seconds.
    scheduleOnce(&EagleCCB::onPlay, static_cast<float>(lrand48() % 20 * 5));
}

void EagleCCB::onPlay(float /*unused*/)
{
    setVisible(true);
    playTimeline("Loop");
}
