-- The merchants' market. An activity is a table of texts.

local function picture(folder, name)
    Sprite:loadSheet(folder .. "/resources/activity_57004.plist")
    return Sprite:createWithSpriteFrameName(name)
end

local function panel(folder, activity, layout)
    picture(folder, "market_stall.png")
    local view = LayoutReader:load("ccbi/" .. layout)
    view:getLabel("m_title"):setString(activity.name)
    return view
end

function getBuyBtnLabel(id) return word("buy") end
function getCollectLabel(id) return word("collect") end
function getActRefTip(id) return word("refresh") end
function getActTips(id) return word("tips") end

function createActivityListCellSprite(folder, activity)
    local holder = Node:create()
    holder:addChild(picture(folder, "market_stall.png"))
    return holder
end

function createActivityAdCell(folder, activity)
    local banner = panel(folder, activity, "Activity57004AdLuaCell")
    banner:getLabel("m_info"):setString((LuaController:getLang(activity.desc_info)))
    banner:getLabel("m_rewards"):setString(word("rewards"))
    banner:onPress("m_rewardBtn", "showMarketRewards")
    return banner
end

function createActivityRwdView(folder, activity)
    local view = panel(folder, activity, "ActivityRwdLuaView")
    view:getLabel("m_info"):setString(word("tips"))
    view:getLabel("m_close"):setString(word("close"))
    view:onPress("m_closeBtn", "closePanel")
    for place, id in ipairs({"200202", "200203", "200801"}) do
        LuaController:addIconByType(view:getMember("m_icon" .. place), id, view:getLabel("m_name" .. place), 0, 90)
    end
    return view
end

createActivityView = createActivityRwdView

function showMarketRewards()
    LuaController:getInstance():showActRwdViewByActId("57004")
end

function closePanel()
    LuaController:removeLastPopup()
end
