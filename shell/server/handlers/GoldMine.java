package server.handlers;

import java.time.Duration;
import server.Doc;
import server.Feature;
import server.Goods;

/** The friends' gold mine: the player's own worker fills its places, and a full one can be dug. */
public final class GoldMine extends Feature
{
    private static final Duration WORKER_REST = Duration.ofMinutes(10);
    private static final Duration MINE_REST = Duration.ofHours(8);
    private static final int EXP_OF_DIG = 10;

    @Override
    protected void register()
    {
        on("mine.self", params -> sendWorker());
        on("mine.dig", params -> dig());
    }

    private Doc sendWorker()
    {
        Doc mine = player().doc("mine");
        boolean hasRoom = mine.number("mineTime") <= now() && mine.number("miner") < mine.number("xml_miner");
        if (hasRoom && mine.number("helpTime") <= now())
        {
            mine.set("helpTime", now() + WORKER_REST.toMillis()).add("miner", 1);
        }
        return mine.pick("helpTime", "miner");
    }

    private Doc dig()
    {
        Doc mine = player().doc("mine");
        require(mine.number("miner") >= mine.number("xml_miner"), "The mine needs more miners.");

        long find = mine.number("xml_gold");
        grant(Goods.gold(find));
        mine.set("miner", 0).set("call", 0).set("mineTime", now() + MINE_REST.toMillis()).add("exp", EXP_OF_DIG);
        return mine.pick("miner", "exp", "mineTime")
            .set("userMine", mine)
            .set("gold", Doc.of("add", find, "multiple", 1, "gold", gold()));
    }
}
