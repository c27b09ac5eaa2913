#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "engine/node/Node.h"
#include "model/MailInfo.h"

#include <string>

class Button;
class CCLabelQJ;
class NineSprite;
class SystemLabel;

/** The head of a scout report: who or what was seen, and where. */
class DetectPlayerInfoCell : public Node, public LayoutOwner
{
public:
    // The kinds of tile that an alliance holds
    static constexpr int fortress = 14;
    static constexpr int banner = 23;

    /** Without a target it says that the scouts saw nothing. */
    static DetectPlayerInfoCell* create(ValueDict* target, int pointType, MailInfo* mail);
    void cellTouch(Touch* touch);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(ValueDict* target, int pointType, MailInfo* mail);
    void showUnmanned(int pointType);
    void showPlayer();

    CCSafeObject<ValueDict> m_target;
    CCSafeObject<MailInfo> m_mail;
    Bound<CCLabelQJ> m_playLv;
    Bound<SystemLabel> m_playName;
    Bound<CCLabelQJ> m_playPoint;
    Bound<Node> m_playHeadNode;
    Bound<Node> m_palyInfoNode; // holds all that is told of a target
    Bound<Node> m_posBG;
    Bound<Node> m_failNode;
    Bound<CCLabelQJ> m_failText;
    Bound<CCLabelQJ> m_playerTitle;
    Bound<CCLabelQJ> m_towerTipTitle;
};

/** The warning that somebody has scouted the player. */
class DetectedByPlayerCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static DetectedByPlayerCell* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(MailInfo* mail);

    CCSafeObject<MailInfo> m_mail;
    Bound<Node> m_playHeadNode;
    Bound<SystemLabel> m_tipText;
    Bound<NineSprite> m_headBG;
};

/** A science or an ability, as an icon over its name. Without an id it takes no touch. */
class MailItemCell : public Node, public LayoutOwner
{
public:
    static MailItemCell* create(const std::string& name, const std::string& icon, const std::string& itemId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& name, const std::string& icon, const std::string& itemId);
    void clickAbilityHandle(RefObject* sender, unsigned event);

    std::string m_itemId;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<Button> m_btn;
    Bound<Node> m_icon;
};

/** A talent and its level. */
class DetectSiceneInfoCell : public Node, public LayoutOwner
{
public:
    static DetectSiceneInfoCell* create(ValueDict* talent);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(ValueDict* talent);

    Bound<CCLabelQJ> m_nameText;
    Bound<Node> m_iconContainer;
};

/** An ally who reinforces the target, and his troops if they were seen. It hangs down from its origin. */
class AllianceHelpCell : public Node
{
public:
    static AllianceHelpCell* create(ValueDict* ally, ValueArray* troops);
    int getH() const { return m_height; }

private:
    bool init(ValueDict* ally, ValueArray* troops);
    void addTroops(const ValueArray* troops);

    int m_height = 0;
};
