/*
 * Declares the donation popup for one alliance science, with two layouts bound from a single
 * layout file. Parts that exist once per offer sit in arrays of three that share one index, so an
 * offer's labels, icon and button belong together. The remaining state describes the count-up
 * after a donation, which runs on shown numbers and leaves the science itself alone.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>

class AllianceScienceInfo;
class Button;
class CCLabelQJ;
class CCStarBar;
class Sprite;

/** What a member may give to a science of the alliance, or what it does while nothing can be given. */
class AllianceScienceDonateView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceScienceDonateView* create(int scienceId);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int offers = 3;
    template <class T>
    using PerOffer = std::array<Bound<T>, offers>;
    /** A donation: a resource, for contribution and progress. */
    struct Offer
    {
        int resource;
        int amount;
        int contribution;
        int progress;
        bool isOpen;
    };

    bool init(int scienceId);
    AllianceScienceInfo& science() const;
    void chooseLayout();
    void showEffects();
    Offer offerAt(int index) const;
    void onRefreshData(RefObject* object);
    void showOffer(int index);
    void showProgress(int current, int needed);
    void onEnterFrame(float seconds);

    // Options count from 1, as startDonate gets them; onSendDonate takes off 1 to index the
    // offers.
    void onClickBtn1(RefObject* /*sender*/, unsigned /*event*/) { onSendDonate(1); }
    void onClickBtn2(RefObject* /*sender*/, unsigned /*event*/) { onSendDonate(2); }
    void onClickBtn3(RefObject* /*sender*/, unsigned /*event*/) { onSendDonate(3); }
    void onSendDonate(int option);
    void donate(int option);
    void goForMore(int resource);
    void onCostCDDonate();

    void onPlayDonate();
    void onPlayText(float seconds);
    void onHideDonate(float seconds);

    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_noticeLabel;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_curLabel;
    Bound<CCLabelQJ> m_curNumLabel;
    Bound<CCLabelQJ> m_nextLabel;
    Bound<CCLabelQJ> m_nextNumLabel;
    Bound<CCLabelQJ> m_barLabel;
    Bound<CCLabelQJ> m_coolTimeLabel;
    Bound<Node> m_iconNode;
    Bound<Node> m_starNode;
    Bound<Node> m_proBar;
    Bound<Node> m_coolNode;
    Bound<Node> m_shortNode;
    Bound<Node> m_longNode;
    Bound<Node> m_shortTouchNode;
    Bound<Node> m_longTouchNode;
    Bound<Sprite> m_jianTouSpr;
    // By offer
    PerOffer<CCLabelQJ> m_donateLabels;
    PerOffer<CCLabelQJ> m_conLabels;
    PerOffer<CCLabelQJ> m_proLabels;
    PerOffer<CCLabelQJ> m_getLabels;
    PerOffer<Node> m_resIcons;
    PerOffer<Node> m_selNodes;
    PerOffer<Node> m_touchNodes;
    PerOffer<Button> m_btns;

    // The id is kept rather than a pointer, and science() finds the entry at each use.
    int m_scienceId = 0;
    CCSafeObject<CCStarBar> m_stars;
    bool m_ready = true; // false while a donation counts up
    // The progress on display, which runs ahead of the science's own value during the count-up.
    int m_showPro = 0;
    // Progress after the donation: 100 with an offer of 20 gives 120.
    int m_targetPro = 0;
    // The need at the time of the tap, so the bar keeps its scale while it counts.
    int m_needPro = 0;
    // Added per timer call; at least 1, or the count would not reach its target.
    int m_proStep = 1;
};
