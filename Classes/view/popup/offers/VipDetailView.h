#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCClipNode;
class CCLabelQJ;
class CCLabelQJBMFont;
class NineSprite;
class ScrollView;
class Sprite;
class VipDetailCell;

/** The player's VIP level and time, and what each level gives, on pages that he turns with his finger. */
class VipDetailView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static VipDetailView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    enum Pressed
    {
        nothing,
        icons, // of the VIP time
        bar    // of the points
    };

    bool init() override;
    void fitWindow();
    void makeBar();
    void makeList();

    // What it shows
    void showPicture();
    void showFlashSale();
    void setVipProgress(RefObject* object);
    void showLevel();
    void showBar(int level);
    void setBtnState();
    void refreshPageFlag();

    // Its pages
    void showPage();
    void scrollToTop(const VipDetailCell* page);
    void turnPage(int way);
    void turnedPage();
    void endSwipe();

    void tint(Pressed part, bool isPressed);
    void openItems(const char* purpose, const char* title);
    void onTipBtnClick(RefObject* sender, unsigned event);
    void ongetBtnClick(RefObject* sender, unsigned event);

    int m_pageLevel = 1;
    Pressed m_pressed = nothing;
    bool m_isHorizontalMove = false;
    bool m_isPaging = false; // by a finger, or on its way
    float m_pageOffsetY = 0; // by how much the page that comes lies higher until it has arrived
    CCSafeObject<ScrollView> m_scrollView;
    CCSafeObject<Node> m_pageNode;
    CCSafeObject<VipDetailCell> m_page;
    CCSafeObject<CCClipNode> m_barClip;
    CCSafeObject<Sprite> m_barFill1, m_barFill2;

    Bound<Button> m_tipBtn, m_getBtn;
    Bound<CCLabelQJ> m_getBtnLabel, m_vipLeftTimeText, m_loginDayText, m_desText, m_tipsLabel,
        m_vipLastPointNumText, m_vipNextPointNumText, m_vipCurrentPointNumText;
    Bound<CCLabelQJBMFont> m_vipLvText, m_currentVIPText, m_NextVIPText, m_lblVIP2, m_lblVIP4;
    Bound<Node> m_barNode, m_progressBarNode, m_barTouchNode, m_picHeadNode, m_listContainer, m_downNode;
    Bound<Sprite> m_sprVip, m_sprBar1, m_sprBar2, m_sprActive1, m_sprActive2, m_pageFlag;
    Bound<NineSprite> m_listBG, m_buildBG;
};
