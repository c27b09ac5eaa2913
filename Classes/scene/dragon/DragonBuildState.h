#pragma once

#include "scene/cropscene/BuildBubble.h"

/** The bubble over a building of the valley: work on it, the end of that for nothing, or a full store. */
class DragonBuildState : public BuildBubble
{
public:
    static DragonBuildState* create(int buildKey);
    bool init(int buildKey);
    void onShowRecState() { m_leftTime = 0; }
    /** The free end of work does not wiggle. */
    void onPlayCanRec(int offer) override;

private:
    int findQueue() const;
    void onEnterFrame(float seconds);
    void onCheckTime(RefObject* key);
    void showFullStore();
    void onFreeBtnClick(RefObject* sender, unsigned event) override;
    void onRecBtnClick(RefObject* /*sender*/, unsigned /*event*/) override {}
    void onHelpBtnClick(RefObject* /*sender*/, unsigned /*event*/) override {}
    void onGetBtnClick(RefObject* sender, unsigned event) override;

    bool m_canShowOutput = true;
};
