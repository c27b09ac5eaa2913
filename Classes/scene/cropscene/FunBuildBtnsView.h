#pragma once

#include "Ext/CCAniNode.h"

#include <string>

/** The ring of buttons round a building. Mode 0 is the head-up display's, 1 the city's own. */
class FunBuildBtnsView : public CCAniNode
{
public:
    static FunBuildBtnsView* create();
    void onShow(int buildKey, float scale, int mode);
    void onHide();
    /** Whether it shows for that building. */
    bool isShow(int buildKey);
    /** -1 when it shows none. */
    int getBuildId();
    void hideAllBuildBtnTips();
    bool speedUPHandShow();
    Node* getGuideNode(const std::string& name);
    Node* getBtnNode(const std::string& name);
};
