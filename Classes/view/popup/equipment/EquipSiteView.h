#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>
#include <vector>

class Button;
class CCClipNode;
class CCLabelQJ;
class NineSprite;
class ScrollView;
class Sprite;

/**
 * The forge: the sites of equipment in a row that the player turns. Below it shows the piece in the making,
 * or what others have forged.
 */
class EquipSiteView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static EquipSiteView* create();
    bool init() override;
    Node* getGuideNode(const std::string& key) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int siteCount = 6;
    struct Site
    {
        Bound<Node> node; // its tag is the place in the row
        Bound<Button> button;
        Bound<Sprite> book;
        Bound<CCLabelQJ> label;
        Bound<Sprite> flag;
        int nextPlace = 0; // while it moves
    };

    // The row
    void settle();
    void startToMoveInit();
    void move(bool forward);
    void moveend(Node* node);
    void onPlaySound(float seconds);
    void onPlayClick(int site);
    void onPlayClickEnd();

    // The job
    void onRefreshStat();
    void onEnterFrame(float seconds);
    void onClearCDClick();

    // The ticker
    void setScroll(RefObject* object);
    void addTickerRows();
    void moveScroll(float seconds);
    void moveSNode(float seconds);

    std::array<Site, siteCount> m_sites;
    int m_topSite = 4; // in the first place
    bool m_guideReady = false;
    int m_movingCount = 0;
    int m_selectedSite = -1;
    int m_touchStartY = 0;
    Point m_touchStart;
    bool m_swipeArmed = false;
    int m_qid = 0;
    int m_itemId = 0; // what is forged
    CCSafeObject<Node> m_carouselNode;
    CCSafeObject<CCClipNode> m_progressClip;
    CCSafeObject<ScrollView> m_tickerView;
    std::vector<Node*> m_tickerRows; // the ticker view holds them
    int m_tickerCount = 0;

    Bound<Node> m_infoNode, m_mainNode, m_barNode, m_bottomNode, m_scrollLIstNode, m_guideNode, m_aniNode;
    Bound<CCLabelQJ> m_nameLabel, m_timeText, m_msgLabel;
    Bound<NineSprite> m_progrossBar, m_buildBG;
    Bound<Button> m_btn;
    Bound<Sprite> m_leftBg, m_rightBg;
};
