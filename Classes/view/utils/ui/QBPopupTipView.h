#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "engine/action/CallActions.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJ;

/** A message with its sender's picture, and a yes and a close button. Either removes it. */
class QBPopupTipView : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    /** The player whose own picture it shows, and that picture's version. Callbacks may be null. */
    static QBPopupTipView* create(VoidCallback* closeCallback, const std::string& okTitle,
                                  VoidCallback* okCallback, const std::string& name,
                                  const std::string& content, int picVer, const std::string& uid);
    void onOkBtnClick();
    void onCloseBtnClick();
    void removeSelf(float seconds);
    void refreshView();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(VoidCallback* closeCallback, const std::string& okTitle, VoidCallback* okCallback,
              const std::string& name, const std::string& content, int picVer, const std::string& uid);

    Bound<Node> m_pNodeIcon;
    Bound<Button> m_pOkBtn;
    Bound<Button> m_pCloseBtn;
    Bound<CCLabelQJ> m_pLabelName;
    Bound<CCLabelQJ> m_pLabelInfo;
    CCSafeObject<VoidCallback> m_okCallback;
    CCSafeObject<VoidCallback> m_closeCallback;
    std::string m_name;
    std::string m_content;
};
