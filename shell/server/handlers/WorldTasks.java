package server.handlers;

import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** World tasks that ask the player to have a resource in store. The free accepts and refreshes return each day. */
public final class WorldTasks extends Feature
{
    private static final int OFFERED = 0;
    private static final int RUNNING = 1;
    private static final int COMPLETED = 2;

    private static final int PLACES = 6; // for offers, and for accepted tasks
    private static final int LEVELS = 5;
    private static final int TREASURE_MAP = 200042; // for a task of the highest level

    private final Doc info = Doc.of("max_accept_count", 3, "accept_price", 20, "max_refresh_count", 1, "refresh_price", 10);
    private final List<Doc> tasks = new ArrayList<>();
    private boolean isNewDay = true;
    private int offersMade;

    @Override
    protected void register()
    {
        onNewDay(() -> isNewDay = true);
        on("world_task.ls", params -> tell());
        on("world_task.accept", this::accept);
        on("world_task.giveup", this::giveUp);
        on("world_task.get_reward", this::collect);
        on("world_task.refresh", this::refresh);
    }

    private Doc accept(Doc params)
    {
        Doc task = taskIn(OFFERED, params);
        require(tasks.stream().filter(other -> other.integer("state") != OFFERED).count() < PLACES);
        charge("accept", params);
        task.set("state", RUNNING);
        return tell();
    }

    private Doc giveUp(Doc params)
    {
        tasks.remove(taskIn(RUNNING, params));
        return tell();
    }

    private Doc collect(Doc params)
    {
        Doc task = taskIn(COMPLETED, params);
        tasks.remove(task);
        Doc award = task.doc("award");
        Goods item = award.has("item") ? Goods.item(award.integer("item"), award.number("num")) : Goods.NONE;
        List<Doc> reward = grant(Goods.resourcesOf(award).and(item));
        return tell().set("reward", reward);
    }

    private Doc refresh(Doc params)
    {
        update();
        charge("refresh", params);
        renewOffers();
        return tell();
    }

    private Doc taskIn(int state, Doc params)
    {
        update();
        Doc task = found(Doc.find(tasks, "uuid", params.text("uuid")));
        require(task.integer("state") == state);
        return task;
    }

    private void charge(String deed, Doc params)
    {
        if (info.integer(deed + "_count") >= info.integer("max_" + deed + "_count"))
        {
            require(params.number("gold") == info.number(deed + "_price")); // never more than the player has seen
            pay(Goods.gold(params.number("gold")));
        }
        info.add(deed + "_count", 1);
    }

    private Doc tell()
    {
        update();
        return Doc.of("gold", gold(), "info", info.copy(), "data", tasks.stream().map(Doc::copy).toList());
    }

    private void update()
    {
        if (isNewDay)
        {
            isNewDay = false;
            info.set("accept_count", 0).set("refresh_count", 0);
            renewOffers();
        }
        for (Doc task : tasks)
        {
            if (task.integer("state") == RUNNING)
            {
                long stored = owned(row(task.text("id")).integer("resource"));
                task.set("cur_value", Math.min(stored, task.number("need_value")));
                task.set("state", stored >= task.number("need_value") ? COMPLETED : RUNNING);
            }
        }
    }

    private void renewOffers()
    {
        tasks.removeIf(task -> task.integer("state") == OFFERED);
        List<Doc> kinds = rows("world_task");
        for (int i = 0; i < PLACES; i++, offersMade++)
        {
            Doc kind = kinds.get(offersMade % kinds.size());
            int level = offersMade % LEVELS + 1;
            Doc award = Doc.of("wood", 500 * level, "food", 500 * level);
            if (level == LEVELS)
            {
                award.set("item", String.valueOf(TREASURE_MAP)).set("num", "1");
            }
            tasks.add(Doc.of("uuid", newUuid("task"), "id", kind.text("id"), "type", 1, "state", OFFERED)
                          .set("level", level)
                          .set("need_value", kind.number("amount"))
                          .set("cur_value", 0)
                          .set("award", award));
        }
    }
}
