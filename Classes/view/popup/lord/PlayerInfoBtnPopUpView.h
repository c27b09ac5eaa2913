#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/AllianceDonateInfo.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;

/** What can be done with another player: write to him, see his profile, block him. It is empty until filled.
 */
class PlayerInfoBtnPopUpView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** The name under which he is known; only an explanation opens where it is not the one shown. */
    static PlayerInfoBtnPopUpView* create(const std::string& referenceName);
    void InitCommonBtns(const std::string& name, const std::string& uid, bool withMail);
    /** For the ranking of an alliance's members, who may be sent away. */
    void InitBtns(AllianceDonateInfo* entry);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    using PopupBaseView::init;
    virtual bool init(const std::string& referenceName);
    void addButton(const char* textId, ControlHandler handler);
    void stepDown();
    void centreColumn();
    /** He is known by another name than the one shown: tells so. */
    bool isRenamed(const char* textId);

    void onMailBtnClick(RefObject* sender, unsigned event);
    void onViewBtnClick(RefObject* sender, unsigned event);
    void onBlockBtnClick(RefObject* sender, unsigned event);
    void onYesBlock();
    void onKickOutBtnClick(RefObject* sender, unsigned event);
    void kickOutFun();
    void onKickedOut(RefObject* result);

    CCSafeObject<AllianceDonateInfo> m_donation;
    std::string m_uid;
    std::string m_name;
    std::string m_referenceName;
    float m_nextHeight = 0;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_bg;
    Bound<Node> m_titleBg;
    Bound<Node> m_totalNode;
};
