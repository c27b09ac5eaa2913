/*
 * Adds the valley's own buttons and refresh to BuildBtnsView. Outside callers work with create(),
 * onShow() and onHide(); the private overrides are reached through the base class.
 */
#pragma once

#include "scene/cropscene/BuildBtnsView.h"

#include <initializer_list>

/** The buttons round a building of the valley. The valley has one such ring, and moves it. */
class DragonBuildBtnsView : public BuildBtnsView
{
public:
    static DragonBuildBtnsView* create();
    bool init() override;
    /* May be called again for another building without hiding first, as it resets the state of the
       last one. */
    void onShow(int buildKey);
    void onHide() override;

private:
    /* Null once the building is gone, so callers have to test it. */
    FunBuildInfo* record() const override;
    void onShowInfo();
    void showBusy(bool busy);
    bool onUpdateToolBtn(int type) override;
    void onEnterFrame(float seconds);
    void placeWithoutItem(bool wasSpeedUp) override;
    /* Takes two to four button numbers, from left to right; there is no bow for other counts. */
    void place(std::initializer_list<int> numbers);

    void onBtn1Click(RefObject* sender, unsigned event) override;
    void onBtn2Click(RefObject* sender, unsigned event) override;
    void onBtn3Click(RefObject* sender, unsigned event) override;
    void onBtn4Click(RefObject* sender, unsigned event) override;
    void onBtn5Click(RefObject* sender, unsigned event) override;
};
