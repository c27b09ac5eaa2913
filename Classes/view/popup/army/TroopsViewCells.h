#pragma once

#include "Ext/Bindings.h"

#include <array>
#include <string>

class ArmyInfo;
class Button;
class CCLabelQJ;
class NineSprite;

/** The lord, the army's five figures, and the way to the saved formations. */
class TroopMoreInfoCell : public Node, public LayoutOwner
{
public:
    static TroopMoreInfoCell* create();
    /** It is lower without the formations' buttons. */
    static int getHeight();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void showFigures();
    void asyDelayLoad(RefObject* texture);
    void onFormation1Click(RefObject* sender, unsigned event);
    void onFormation2Click(RefObject* sender, unsigned event);

    std::array<Bound<CCLabelQJ>, 5> m_captions;
    std::array<Bound<CCLabelQJ>, 5> m_figures;
    Bound<Node> m_headPicNode;
    Bound<Node> m_moveNode;
    Bound<Button> m_formationBtn1;
    Bound<Button> m_formationBtn2;
};

/** A kind of soldier or of trap. */
class TroopTmpInfoCell : public Node, public LayoutOwner
{
public:
    static TroopTmpInfoCell* create(ArmyInfo* kind, bool isTrap);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(ArmyInfo* kind, bool isTrap);
    void initArmyData(ArmyInfo* soldiers);
    void initfortData(const ArmyInfo* traps);
    void showHead(const std::string& frame);

    Bound<Node> m_picHead;
    Bound<Node> m_levelSprNode;
    // Traps
    Bound<Node> m_fortNode;
    Bound<CCLabelQJ> m_msg1Label;
    Bound<CCLabelQJ> m_msg2Label;
    Bound<CCLabelQJ> m_msg3Label;
    Bound<Node> m_picNode1;
    Bound<Node> m_picNode2;
    // Soldiers
    Bound<Node> m_armyNode;
    Bound<CCLabelQJ> m_nameTTF;
    Bound<Node> m_freeNode;
    Bound<CCLabelQJ> m_freeNumTTF;
    Bound<Node> m_foodPicNode;
    Bound<CCLabelQJ> m_footNumTTF;
    Bound<Node> m_marchNode;
    Bound<CCLabelQJ> m_marchNumTTF;
};

/** All kinds of soldiers, or of traps, that the player has. */
class TroopTotalTmpInfoCell : public Node, public LayoutOwner
{
public:
    enum Kind
    {
        soldiers,
        traps
    };
    /** A notice with an array: x and y on the screen of the two places that the help explains. */
    static constexpr const char* helpWanted = "troops.tip.msg";

    static TroopTotalTmpInfoCell* create(Kind kind);
    static bool hasRows(Kind kind);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(Kind kind);
    void fitRows(int rows);
    void onHelpBtnClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_troopTitleText;
    Bound<NineSprite> m_bg1; // the outer one
    Bound<NineSprite> m_bg2;
    Bound<NineSprite> m_bg3;
    Bound<NineSprite> m_bg4;
    Bound<NineSprite> m_titleBG;
    Bound<Node> m_titleNode;
    Bound<Node> m_listNode;
    Bound<Button> m_btnTip;
};
