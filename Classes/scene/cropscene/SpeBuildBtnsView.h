#pragma once

#include "scene/cropscene/BuildBtnsView.h"

#include <string>
#include <vector>

/** The ring of a special building. */
class SpeBuildBtnsView : public BuildBtnsView
{
public:
    static SpeBuildBtnsView* create();
    bool init() override;
    void onShow(int id, int mode);
    /** Grey places follow the buttons. */
    void onShowInfo() { fillRow({1, 2, 3, 4, 5, 6}); }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    void fillButton(int index, const char* icon, const std::string& textId);
    void showRewardGlow();
    void touchBeside(Touch* touch) override;
    void onClickFunc(int index);
    void onBtn1Click(RefObject* /*sender*/, unsigned /*event*/) override { onClickFunc(0); }
    void onBtn2Click(RefObject* /*sender*/, unsigned /*event*/) override { onClickFunc(1); }
    void onBtn3Click(RefObject* /*sender*/, unsigned /*event*/) override { onClickFunc(2); }
    void onBtn4Click(RefObject* /*sender*/, unsigned /*event*/) override { onClickFunc(3); }
    void onBtn5Click(RefObject* /*sender*/, unsigned /*event*/) override { onClickFunc(4); }

    std::vector<std::string> m_btnTextIds; // of the buttons that show; each says what its button does
    CCSafeObject<Sprite> m_describeIcon;
};
