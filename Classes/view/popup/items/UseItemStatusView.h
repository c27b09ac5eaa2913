#pragma once

#include "view/popup/PopupBaseView.h"
#include "view/popup/items/ItemRow.h"
#include "view/shapes/WaitSign.h"

#include <string>

class NineSprite;
class ScrollView;
class Sprite;

/**
 * One kind of lasting effect: how long it still runs, and the items that give it. The opener has made their
 * list, in `ToolController::m_statusItemLists`.
 */
class UseItemStatusView : public PopupBaseView, public LayoutOwner
{
public:
    /** The kind is the "type2" of its items. */
    static UseItemStatusView* create(int kind, const std::string& title, const std::string& description);
    void refeashData();
    /** Over the list, whose rows a purchase makes anew, until the use of an item has been answered. */
    void waitForUse();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(int kind, const std::string& title, const std::string& description);
    void updateListView(RefObject* object);
    void endWait(RefObject* object);
    void resetTime(RefObject* kind);
    void updateTime(float seconds);
    void showTimeLeft(int left, double startTime, double endTime);
    void showNoTime();

    // The description and the list move up while no time is shown.
    int getDescriptionHeight() const;
    void placeDescription();
    /** On tablets; the gap lies between the description and the list's panel. */
    void hangListBelowDescription(float gap);
    void setListHeight(float height);
    void fitScrollView();

    Bound<Node> m_infoList;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<NineSprite> m_bar;
    Bound<Node> m_timeNode;
    Bound<CCLabelQJ> m_descriptionText;
    Bound<Sprite> m_barRight;
    Bound<Node> m_viewBg2; // the list's panel
    CCSafeObject<ScrollView> m_scrollView;
    CCSafeObject<Node> m_barParticles;
    WaitSign m_useWait;
    int m_kind = 0;
    int m_shownEnd = 0; // the second at which the effect ended when the rows were made
    float m_barWidth = 0;
    float m_contentHeight = 0;
    float m_baseHeight = 0; // of the list while a time is shown
};

/** An item with a lasting effect, or the way back to the city's own look. */
class UseItemStatusCell : public ItemRow
{
public:
    /** The text of that way back, whose item is 0. */
    static constexpr const char* customSkin = "customskin";

    static UseItemStatusCell* create(int itemId, const std::string& text);
    void setData(int itemId, const std::string& text);

    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(int itemId, const std::string& text);
    void showSkinRemoval();
    void onClickUseBtn(RefObject* sender, unsigned event);
    void onUseTool();
    void sureToCancel();
    void onClickBuyBtn(RefObject* sender, unsigned event);
    void onYes();
    void onBought(int itemId, int count) override;

    bool m_removesSkin = false;
    bool m_wasAsked = false; // whether it may replace the effect that runs
};
