#pragma once

#include "Ext/Bindings.h"
#include "engine/control/ScrollView.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <map>
#include <vector>

class CCLabelQJ;
class CCLabelQJBMFont;
class ListView;
class NineSprite;
class Sprite;

/** The tasks of the day, and the strip on which their points lead from box to box. */
class DailyActiveView : public PopupBaseView, public LayoutOwner, public ScrollViewDelegate
{
public:
    static DailyActiveView* create();
    void reloadData(RefObject* unused);
    /** A task's mark has dropped in: the points of all that were just completed fly to the bar. */
    void cellCallBack();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void update(float seconds) override;
    void scrollViewDidScroll(ScrollView* view) override;

    Bound<Node> m_listNode; // the grid's frame

private:
    bool init() override;
    void createGrid();
    void createStrip();
    void createHand();
    void createMark();
    void listTasks();
    Node* taskCell(int index);
    void onGameTick(float seconds);

    // The strip
    void addScrollChild();
    void addBoxes();
    void reInitBoxInfo(RefObject* unused);
    void showBar();
    void placeHead();
    void showPoints(int points);
    /** How long the bar is for so many points. */
    float getGoWidth(int points) const;

    // Flying points and the hand
    void playParticle(const Point& from);
    void particleBack(Node* particle);
    void onShowHand(float x);
    void hideFlyArrow(float seconds);

    Bound<Node> m_scrollNode;
    Bound<Node> m_headNode;
    Bound<Node> m_particleNode;
    Bound<Node> m_subNode;
    Bound<CCLabelQJ> m_titleTTF0;
    Bound<CCLabelQJ> m_titleTTF1;
    Bound<CCLabelQJ> m_numTTF0;
    Bound<CCLabelQJ> m_numTTF1; // the points as the window opened
    Bound<NineSprite> m_progress;
    Bound<Node> m_handNode;
    Bound<Node> m_bottomNode;
    Bound<Node> m_bottomPicNode;
    Bound<Node> m_scrollBoxNode;

    WaitSign m_waitInterface;
    CCSafeObject<Node> m_markNode; // at the bar's end
    CCSafeObject<CCLabelQJBMFont> m_markLabel;
    CCSafeObject<Sprite> m_handSpr;
    std::vector<std::string> m_itemIds;
    std::vector<Point> m_flyPoints; // where points of this load set out, on the screen
    CCSafeObject<ListView> m_tabView;
    CCSafeObject<ScrollView> m_scrollView;
    std::map<int, float> m_boxPosX; // by the points that the boxes need
    float m_curWidth = 0;
    float m_goWidth = 0; // the bar grows up to this
    float m_handX = 0;   // of the box that can be claimed, or 0
    float m_boxSpace = 104;
    bool m_isFlying = false;
};
