/*
 * Lets the player pick wounded soldiers and pay for healing them. Loading the layout fills the
 * Bound members and connects the buttons through the two overrides for names and selectors.
 * Methods with an unused RefObject are there to receive notices, and some are also called directly
 * with null. The chosen counts live in GlobalData, so the time and price kept here are only copies
 * from the last bill.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class FunBuildInfo;
class ListView;
class NineSprite;
class Sprite;
class TableViewCell;

/** The wounded: the player chooses who is healed, with resources and time or at once for gold. */
class BuildingHospitalPopUpView : public PopupBaseView, public LayoutOwner
{
public:
    static BuildingHospitalPopUpView* create(FunBuildInfo& hospital);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

private:
    // One resource in the row of costs, filled piece by piece while the layout loads.
    struct ResourceBar
    {
        Bound<Node> node;
        Bound<Button> icon;
        // What the choice needs, in red if that is more than the city has.
        Bound<CCLabelQJ> cost;
        // What the city has, written after a slash.
        Bound<CCLabelQJ> held;

        void hide();
    };

    bool init(const FunBuildInfo* hospital);
    void fitWindow();
    void showCaptions();
    void arrangeResourceBars();

    void refreshView(RefObject* unused);
    void refreshRows();
    void generateArr();
    TableViewCell* rowAt(int index);
    void setNumText();
    void refreshTreatNum(RefObject* unused);
    void enableHealing(bool enabled);

    void selectAllOne(float delay);
    void resetTreatNum(RefObject* unused);
    void onSelectClick(RefObject* sender, unsigned event);

    void treat(bool instant);
    bool checkEmptyQuene();
    void sendCommand(bool forGold);
    void confirmCallBack();
    void healthCallBack(RefObject* unused);

    void onHealthClick(RefObject* sender, unsigned event);
    void onInstantClick(RefObject* sender, unsigned event);
    void onTipBtnClick(RefObject* sender, unsigned event);
    template <int resourceType>
    void onClickResourceIcon(RefObject* sender, unsigned event);

    // The hospital's itemId, handed on to each row.
    int m_buildKey = 0;
    std::vector<std::string> m_soldierIds; // of the rows
    int m_totalTime = 0;                   // of the choice, in seconds
    // In gold, for the missing resources and the whole time together.
    int m_instantPrice = 0;
    CCSafeObject<ListView> m_table;
    std::array<ResourceBar, 4> m_bars; // by resource type
    Bound<Button> m_allBtn;
    Bound<Button> m_selectBtn;
    // The tick; onSelectClick reads its visibility as the state of the choice.
    Bound<Sprite> m_yesSprite;
    Bound<CCLabelQJ> m_selText;
    Bound<CCLabelQJ> m_selectLabel;
    Bound<Button> m_healthBtn;
    Bound<CCLabelQJ> m_healthLabel;
    Bound<Button> m_instantBtn;
    Bound<CCLabelQJ> m_healInstantBtnText;
    Bound<CCLabelQJ> m_goldText;
    Bound<CCLabelQJ> m_timeText;
    Bound<CCLabelQJ> m_troopText;
    Bound<Node> m_listContainer;
    Bound<Node> m_downNode;
    Bound<NineSprite> m_buildBG;
    Bound<NineSprite> m_renderBG;
    // Holds the costs. Hidden in a fight between kingdoms, where m_tipTxt is shown.
    Bound<Node> m_needNode;
    Bound<CCLabelQJ> m_tipTxt;
    // Visible only while there are no rows.
    Bound<CCLabelQJ> m_noJnjureTxt;
    Bound<CCLabelQJ> m_totalText;
    Bound<Node> m_bgNode;
};
