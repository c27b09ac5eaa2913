-- Offers for money. A pack comes as its fields, joined by commas; behind them a text that may hold some itself.

local fields = {
    "id", "type", "gold", "dollar", "dollarName", "gift", "items", "percent", "price", "name", "product", "start",
    "finish", "hours", "bought", "popup", "priceValue", "saleBought", "look", "equipment", "canGive"
}

local function read(record)
    local pack = {}
    local from = 1
    for _, field in ipairs(fields) do
        local comma = record:find(",", from, true)
        pack[field] = record:sub(from, comma - 1)
        from = comma + 1
    end
    pack.contents = record:sub(from)
    return pack
end

local function load(folder, pack, part, layout)
    Sprite:loadSheet(folder .. "/resources/" .. pack.look .. part .. ".plist")
    return LayoutReader:load("ccbi/" .. layout)
end

local function price(pack)
    return (LuaController:getDollarString(pack.dollar, pack.product))
end

function timeLeftUntil(finish)
    return word("left"):format(LuaController:getSECLang(math.max(finish - LuaController:getWorldTime(), 0)))
end

-- Rows of what the pack holds: "id;count|id;count"
local function addItems(holder, items)
    local y = 0
    for id, count in items:gmatch("(%d+);(%d+)") do
        local row = LayoutReader:load("ccbi/GoldExchangeLuaCell")
        LuaController:addIconByType(row:getMember("m_icon"), id, row:getLabel("m_name"), 0, 50)
        row:getLabel("m_count"):setString((LuaController:getCMDLang(count)))
        row:setPosition(0, y)
        holder:addChild(row)
        y = y - 70
    end
end

function showGoldExchangeView(folder, record)
    local pack = read(record)
    local view = load(folder, pack, "", "GoldExchange" .. pack.look .. "LuaView")
    view:getLabel("m_title"):setString((LuaController:getLang(pack.name)))
    view:getLabel("m_contents"):setString(pack.contents)
    view:keepText("m_time", "timeLeftUntil", pack.finish)
    view:getLabel("m_price"):setString(price(pack))
    view:getLabel("m_more"):setString(word("more"))
    view:getLabel("m_gift"):setString(word("gift"))
    addItems(view:getMember("m_items"), pack.items)
    view:onPress("m_buyBtn", "buyPack", pack.id)
    view:onPress("m_moreBtn", "showPackContents", pack.id)
    view:onPress("m_giftBtn", "givePack", pack.id)
    view:onPress("m_closeBtn", "closePanel")
    view:getMember("m_giftPlace"):setVisible(pack.canGive == "1")
    LuaController:addButtonLight(view:getMember("m_buyBtn"))

    local holder = LuaController:getInstance():getSaleViewContainer()
    local width, height = holder:getContentSize()
    view:setContentSize(width, height)
    view:setAnchorPoint(0.5, 0.5) -- it grows from the window's middle
    view:setPosition(width / 2, height / 2)
    if LuaController:isIosAndroidPad() then
        view:setScale(2.4) -- the layout has a telephone's lengths
    end
    holder:addChild(view)
end

function buyPack(id)
    LuaController:callPayment(id)
end

function showPackContents(id)
    LuaController:showDetailPopup(id)
end

function givePack(id)
    LuaController:toSelectUser(id, true, 1)
end

-- Tells where the buy button is, its middle and its size: the game lays a light over it.
function createGoldExchangeAdvCell1(folder, record)
    local pack = read(record)
    local banner = load(folder, pack, "adv", "GoldExchangeAdv" .. pack.look .. "LuaCell")
    banner:getLabel("m_title"):setString((LuaController:getLang(pack.name)))
    banner:getLabel("m_contents"):setString(pack.contents)
    banner:keepText("m_time", "timeLeftUntil", pack.finish)
    banner:getLabel("m_price"):setString(price(pack))
    banner:onPress("m_buyBtn", "buyPack", pack.id)
    LuaController:getInstance():getAdvCellContainer():addChild(banner)
    return 514, 72, 180, 84
end

function createGoldExchangeIcon(folder, record)
    local pack = read(record)
    local icon = load(folder, pack, "icon", "GoldExchange" .. pack.look .. "LuaIcon")
    LuaController:getInstance():getIconContainer():addChild(icon)
end
