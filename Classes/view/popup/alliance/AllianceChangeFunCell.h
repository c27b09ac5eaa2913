#pragma once

#include "Ext/Bindings.h"
#include "engine/control/EditBox.h"
#include "engine/input/TouchDelegate.h"

#include <array>
#include <string>

class AllianceInfo;
class CCLabelQJ;
class CCLabelQJTTF;
class Draft;
class NineSprite;
class Sprite;
class ValueDict;

/**
 * A row of the alliance's information. A tap opens it downward into the editor of its kind; its origin is its
 * upper left corner.
 */
class AllianceChangeFunCell : public Node, public TouchDelegate, public LayoutOwner, public EditBoxDelegate
{
public:
    enum Kind
    {
        introduction = 0,
        recruitment = 1,
        name = 2,
        tag = 3,
        language = 4,
        rankTitles = 5,
        resized = 20 // only in the notice: an open row has another height now
    };
    /** With the kind of the row that has opened; without an object when one has closed. */
    static constexpr const char* positionChange = "msg_alliance_fun_position";

    static AllianceChangeFunCell* create(const std::string& title, AllianceInfo* info, int kind);
    ~AllianceChangeFunCell() override;
    void open();
    /** Closes it. */
    void reset();
    int getKind() const { return m_kind; }
    float getHeight() const;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void editBoxReturn(EditBox* box) override;

private:
    static constexpr int ranks = 5;

    bool init(const std::string& title, AllianceInfo* info, int kind);
    void setTexts();
    void onDataRenewed(RefObject* object);
    void setHeight(float phone, float pad);
    EditBox* addBox(Node* holder, const Size& size, int letters, float fontSize);
    void change(const char* key, const std::string& value, Handler<ValueDict*> changed,
                Control* button = nullptr);
    bool isSwitchTouched(Touch* touch) const;

    // Introduction
    void onEditClick(RefObject* sender, unsigned event);
    void onSaveClick(RefObject* sender, unsigned event);
    void saveSuccess(RefObject* result);
    void saveFailed(RefObject* result);

    // Recruitment
    void openRecruitment();
    void setSwitch(bool recruits);
    void moveKnob(float distance);
    void recruit(bool recruits);
    void showRecruitment(bool recruits);
    void attrSuccess(ValueDict* params);
    void cellEnlarge();
    void checkAllianceRestrictChange(float seconds);
    void onStrictBtnclick(RefObject* sender, unsigned event);
    void CommandAllianceRestrict();
    void onRestrictSuccess(RefObject* result);
    void strictSuccess();

    // Name and tag
    struct Marks
    {
        Node* holder;
        Control* button;
    };
    Marks marks() const;
    void openName();
    void openTag();
    void showTagPrice(bool shown);
    void checkAllianceNameAndAbbr(float seconds);
    void showMark(bool isFree);
    void hideMarks();
    void emptyNameBox();
    void askWhetherFree(const std::string& text);
    void updateModifyBtnStatus(RefObject* result);
    void onCheckAllianceTag(RefObject* result);
    void checkFailed(RefObject* result);
    void showAnswer(RefObject* result);
    void onNameModifyClick(RefObject* sender, unsigned event);
    void saveNameSuccess(ValueDict* params);
    void onModifyAbbrClick(RefObject* sender, unsigned event);
    void modifyAbbrSuccess(ValueDict* params);

    // Language
    void showTabView(float seconds);

    // Rank titles; ranks count from 1
    void openRankTitles();
    void showRankTitles();
    void checkRankTitle(float seconds);
    void modifyRankClick(RefObject* sender, unsigned event);
    void modifyRankTitleCallBack(RefObject* result);

    void clickHandle(RefObject* /*sender*/, unsigned /*event*/) {}

    int m_kind = introduction;
    AllianceInfo* m_info = nullptr; // that of the player's alliance, which always is there
    bool m_isOpen = false;
    double m_lastTouch = -1; // on a running clock, in seconds
    Point m_touchStart;
    bool m_isDragging = false; // the switch

    int m_recruitChoice = 0; // that was sent last
    bool m_isRecruitSent = false;
    std::string m_lastCheck;   // the name or tag that the server was asked about last
    int m_openChecks = 0;      // without their answer
    std::string m_sentName;    // or tag, to be changed to
    std::string m_castleLimit; // that was sent, and so the other
    std::string m_powerLimit;
    std::array<std::string, ranks> m_sentTitles;
    CCSafeObject<EditBox> m_introBox;
    Draft* m_introDraft = nullptr;   // its child
    CCSafeObject<EditBox> m_nameBox; // for the tag, too
    CCSafeObject<EditBox> m_castleBox;
    CCSafeObject<EditBox> m_powerBox;
    std::array<CCSafeObject<EditBox>, ranks> m_titleBoxes;

    Bound<NineSprite> m_bg;
    Bound<NineSprite> m_bg2; // the header
    Bound<Sprite> m_arrow;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<Node> m_itemcon;
    Bound<Node> m_funNode;
    Bound<Node> m_iconNode;
    // Introduction
    Bound<Node> m_funNode1;
    Bound<CCLabelQJTTF> m_announceTxt;
    Bound<Node> m_announceNode;
    Bound<Button> m_btnEdit;
    Bound<Button> m_btnSave;
    // Recruitment
    Bound<Node> m_funNode2;
    Bound<CCLabelQJ> m_touchTxt1;
    Bound<CCLabelQJ> m_touchTxt2;
    Bound<CCLabelQJ> m_tipResuitTxt;
    Bound<NineSprite> m_touchBtnBg;
    Bound<Sprite> m_touchBtn1;
    Bound<Node> m_strictNode;
    Bound<CCLabelQJTTF> m_ResTitle;
    Bound<CCLabelQJTTF> m_castleText;
    Bound<CCLabelQJTTF> m_FightText;
    Bound<CCLabelQJ> m_DesText;
    Bound<NineSprite> m_leftBar;
    Bound<NineSprite> m_rightBar;
    Bound<Node> m_castleLevelNode;
    Bound<Node> m_FightLevelNode;
    Bound<Button> m_strictBtn;
    // Name
    Bound<Node> m_funNameNode;
    Bound<CCLabelQJ> m_nameTip1;
    Bound<CCLabelQJ> m_nameTip2;
    Bound<CCLabelQJ> m_modifyNameTxt;
    Bound<CCLabelQJ> m_nameGoldTxt;
    Bound<Node> m_inputNameNode;
    Bound<Node> m_nameGold;
    Bound<Button> m_modifyBtn;
    Bound<Node> m_nameOKNode;
    // Tag
    Bound<Node> m_funAbbrNode;
    Bound<CCLabelQJ> m_abbrTip1;
    Bound<CCLabelQJ> m_abbrTip2;
    Bound<CCLabelQJ> m_modifyAbbrTxt;
    Bound<CCLabelQJ> m_abbrGoldTxt;
    Bound<Sprite> m_brifGold;
    Bound<Node> m_inputAbbrNode;
    Bound<Button> m_modifyAbbrBtn;
    Bound<Node> m_abbrOKNode;
    // Language
    Bound<Node> m_funLangNode;
    Bound<CCLabelQJ> m_allianceLangIntr;
    Bound<Node> m_langList;
    // Rank titles
    Bound<Node> m_funRankNode;
    Bound<CCLabelQJ> m_rankTip;
    Bound<CCLabelQJ> m_oldTitle;
    Bound<CCLabelQJ> m_newTitle;
    std::array<Bound<CCLabelQJTTF>, ranks> m_rankTxt;
    std::array<Bound<Node>, ranks> m_inputRank;
    std::array<Bound<Sprite>, ranks> m_check;
    Bound<Button> m_rankBtn;
};
