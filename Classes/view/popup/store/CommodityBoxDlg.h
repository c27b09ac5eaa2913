#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <functional>
#include <string>

class CCLabelQJ;
class Sprite;

/** Offers a mystery box. Its opener fills it and buys; the dialog opens the box meanwhile, and closes. */
class CommodityBoxDlg : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static CommodityBoxDlg* create();
    bool init() override;
    void setYesCallFunc(std::function<void()> function) { m_yesCallFunc = std::move(function); }
    void setText(const std::string& btnText, const std::string& decText);
    void setGold(int gold);
    void addIcon(Node* node);
    /** By the quality of what is in the box. */
    void setBoxColor(int value);
    void showBoxEffect();

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void keyPressedBtnOk(RefObject* sender, unsigned event);
    void playYesCallFun();
    void removeSelfView();

    int m_boxGold = 0;
    std::function<void()> m_yesCallFunc;
    bool m_isOpening = false;

    Bound<CCLabelQJ> m_goldNum, m_btnText, m_decText;
    Bound<Node> m_sprBG, m_iconNode, m_effectNode, m_mainNode;
    Bound<Sprite> m_colorBox1, m_colorBox2;
};
