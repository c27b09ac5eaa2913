#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/base/RefObject.h"

#include <deque>
#include <map>

class FightVictory;
class FlyHint;
class OpenBigTileReward;
class PopupBaseView;
class TouchSprite;

/**
 * Owns every popup. Ordinary ones lie on top of each other; full-screen panels take each other's place, and
 * the panel that had to leave comes back when the return button is pressed.
 *
 *     PopupViewController::getInstance()->addPopupView(dialog);
 *     PopupViewController::getInstance()->addPopupInView(panel);
 */
class PopupViewController : public RefObject
{
public:
    // Notices, all without an object
    static constexpr const char* popupIn = "popup_view_in";
    static constexpr const char* slideIn = "popup_view_slide_in"; // in its place for a panel that slides in
    static constexpr const char* popupOut = "popup_view_out";
    static constexpr const char* sceneChanged = "scene_changed";
    static constexpr const char* allClosed = "msg_main_scence_goback";
    static constexpr const char* removeTemporaryBuilding = "msg_main_scence_remove_tmpbuild";

    static PopupViewController* getInstance();
    /** Drops every popup without a notice; the next `getInstance()` makes a new one. */
    static void purgeData();

    // Opening. The answer is the popup's id, or -1 when it could not be opened.
    int addPopupView(PopupBaseView* view, bool useAnimation = false, bool centre = true);
    /** A full-screen panel. */
    int addPopupInView(PopupBaseView* view, bool topAnchored = true);
    /** A full-screen panel that slides in from the right. */
    int addPopupInViewWithAnim(PopupBaseView* view, bool topAnchored = true);

    // Closing
    /** Closes the top popup and brings the latest hidden panel back, if there is one. */
    int goBackPopupView(PopupBaseView* view = nullptr);
    /** A panel that goes from the top brings back the one that had made room for it. */
    void removePopupView(PopupBaseView* view, bool notifySceneChange = true, bool fromNativeMailList = false);
    void removeLastPopupView();
    void removeLastSystemMailPopupView();
    /** Open ones and hidden ones. */
    void removeAllPopupView();

    // What is open
    /** The one on top, or null. */
    PopupBaseView* getCurrentPopupView() const;
    PopupBaseView* getPopupView(int id) const;
    int getCurrViewCount() const;
    int getGoBackViewCount() const;
    /** A panel slides in or back. */
    bool getPlayingInAnim() const { return m_isPlayingAnim; }

    // Popups that wait for an empty screen
    /** True: nothing is open, the caller may show the popup itself. False: it waits its turn. */
    bool pushPop(PopupBaseView* view, bool force = false);
    void showPushPop();
    /** The tutorial holds waiting popups back while it points at something. */
    bool m_canShowPushPop = true;

    // Notices that pass by themselves
    void addPopFlyHint(FlyHint* hint);
    void removePopFlyHint(FlyHint* hint);
    void addPopFightVictory(FightVictory* notice);
    void removePopFightVictory(FightVictory* notice);
    void addPopOpenBigTileReward(OpenBigTileReward* notice);
    void removeOpenBigTileReward(OpenBigTileReward* notice);

    /** Where a finger last left the screen. */
    Point getTouchPoint() const;
    void setTouchPos(const Point& point);

private:
    using Views = std::map<int, CCSafeObject<PopupBaseView>>;

    PopupViewController();
    ~PopupViewController() override;

    // Showing
    int enter(PopupBaseView* view);
    void placePanel(PopupBaseView* panel, bool topAnchored);
    PopupBaseView* latestHidden() const;
    void updateCurrentID();

    // Going back
    void hide(PopupBaseView* panel);
    void addGoBackStack();
    void addGoBackViewWithAnim();
    void whenPalyPopInAnim();
    void goBackPopupViewWithAnim(PopupBaseView* current, PopupBaseView* back);
    void whenPalyBackInAnim();
    int bringBack();

    // Closing
    void take(PopupBaseView* view, bool notifySceneChange, bool fromNativeMailList);
    void popupCloseEvent(RefObject* id);
    void doResourceClear(float seconds);

    Views m_currentViews; // by id: the one on top is the last
    Views m_goBackViews;  // by the largest int minus the id: the latest hidden is the first
    std::deque<CCSafeObject<PopupBaseView>> m_pushPopViews;
    std::deque<CCSafeObject<FlyHint>> m_flyHints; // the first is on the screen
    /** The panel that gives way to one that slides in, or that slides out itself. */
    CCSafeObject<PopupBaseView> m_goBackAnimView;
    int m_currentID = -1;
    CCSafeObject<TouchSprite> m_touchSprite;
    bool m_isPlayingAnim = false; // nothing can be closed meanwhile
    bool m_isSlidingBack = false;
};
