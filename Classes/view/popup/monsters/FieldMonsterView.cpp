/*
 * Opens a fixed notice and records for the current player that it was shown today.
 */
#include "view/popup/monsters/FieldMonsterView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"

FieldMonsterView* FieldMonsterView::create(const std::string& monsterId)
{
    return createWith<FieldMonsterView>(&FieldMonsterView::init, monsterId);
}

bool FieldMonsterView::init(const std::string& /*monsterId*/)
{
    constexpr int secondsOfDay = 86400;
    PopupBaseView::init();
    CCBLoadFile("FieldMonster", this, this);
    // Whole days since the epoch of worldTime: 172805 seconds give day 2. The uid in the key keeps
    // players on one device apart.
    UserDefaults::shared()->setInt("showFieldMonsterView" + player().uid, worldTime() / secondsOfDay);
    return true;
}
