package server.handlers;

import java.time.Duration;
import java.util.Arrays;
import java.util.List;
import java.util.stream.Collectors;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * The friends' gold mine. The player's own worker and friends who hear his call fill its places, and a full one can be
 * dug. He helps in theirs, too.
 */
public final class GoldMine extends Feature
{
    private static final Duration WORKER_REST = Duration.ofMinutes(10);
    private static final Duration MINE_REST = Duration.ofHours(8);
    private static final Duration WAY_TO_MINE = Duration.ofSeconds(5);
    private static final int EXP_OF_DIG = 10;
    private static final int GOLD_OF_LEVEL = 5; // more in each dig
    private static final int FIND_OF_GOODS = 200202;

    private Doc book;
    private long found; // by the last dig, and how much more than usual:
    private int multiple;

    @Override
    protected void register()
    {
        onNewPlayer(() -> book = data("facebook"));
        on("mine.bind", params -> rewardBinding());
        on("mine.self", params -> sendWorker());
        on("mine.dig", params -> dig());
        on("mine.friend", this::friends);
        on("mine.callHelp", this::callHelp);
        on("mine.help", this::help);
        on("mine.help.info", params -> Doc.of("result", book.list("helpers")));
    }

    private Doc mine()
    {
        return player().doc("mine");
    }

    private boolean hasRoom()
    {
        return mine().number("mineTime") <= now() && mine().number("miner") < mine().number("xml_miner");
    }

    private Doc rewardBinding()
    {
        require(!user().text("facebook").isEmpty(), "There is no gold to collect.");
        if (mine().integer("goldReward") == 0)
        {
            grant(Goods.gold(config("goldmine_fb").number("k2")));
            mine().set("goldReward", 1);
        }
        return Doc.of("gold", gold(), "goldReward", 1);
    }

    private Doc sendWorker()
    {
        Doc mine = mine();
        if (hasRoom() && mine.number("helpTime") <= now())
        {
            mine.set("helpTime", now() + WORKER_REST.toMillis()).add("miner", 1);
        }
        boolean works = mine.number("helpTime") > now();
        return mine.pick("helpTime", "miner").set("helpInfo", works ? "0" : "");
    }

    private Doc dig()
    {
        Doc mine = mine();
        if (found > 0 && mine.number("mineTime") > now())
        {
            return tellFind(); // he has missed it
        }
        require(mine.number("miner") >= mine.number("xml_miner"), "The mine needs more miners.");

        multiple = mine.integer("exp") % 20 == 10 ? 2 : 1;
        found = mine.number("xml_gold") * multiple;
        grant(Goods.gold(found).and(Goods.item(FIND_OF_GOODS, 1)));
        mine.set("miner", 0).set("call", 0).set("mineTime", now() + MINE_REST.toMillis());
        if (mine.add("exp", EXP_OF_DIG) >= mine.number("xml_exp"))
        {
            mine.add("exp", -mine.number("xml_exp"));
            mine.add("level", 1);
            mine.add("xml_gold", GOLD_OF_LEVEL);
        }
        comeBack();
        return tellFind();
    }

    private Doc tellFind()
    {
        return mine().pick("miner", "exp", "mineTime")
            .set("userMine", mine())
            .set("goods", item(FIND_OF_GOODS).pick("itemId", "count", "uuid").set("add", 1))
            .set("gold", Doc.of("add", found, "multiple", multiple, "gold", gold()));
    }

    // Friends

    private Doc friends(Doc params)
    {
        List<String> ids = Arrays.asList(params.text("ids").split(","));
        return Doc.of("friendList", book.list("friendList").stream()
                                        .filter(other -> ids.contains(other.text("fId")))
                                        .collect(Collectors.toList()));
    }

    /** Each of them comes after a while. */
    private Doc callHelp(Doc params)
    {
        mine().set("call", 1);
        List<String> called = Arrays.asList(params.text("uids").split("\\|"));
        for (Doc other : book.list("friendList"))
        {
            if (called.contains(other.text("gUid")))
            {
                after(WAY_TO_MINE, () -> arrive(other));
            }
        }
        return new Doc();
    }

    /** One after another, called or not: the tavern leads to the mine only when it is full. */
    private void comeBack()
    {
        List<Doc> others = book.list("friendList");
        for (int i = 0; i < mine().integer("xml_miner"); i++)
        {
            Doc other = others.get(i % others.size());
            after(MINE_REST.plusHours(i), () -> arrive(other));
        }
    }

    private void arrive(Doc other)
    {
        if (!hasRoom())
        {
            return;
        }
        mine().add("miner", 1);
        Doc record = other.pick("name").set("time", now());
        book.list("helpers").add(0, record);
        push("mine.help.push", record);
    }

    private Doc help(Doc params)
    {
        Doc other = found(book.find("friendList", "gUid", params.text("gUid")));
        require(other.integer("help") == 1);
        other.set("help", "0");
        return new Doc();
    }
}
