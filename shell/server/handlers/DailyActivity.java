package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** The tasks of the day, each done by certain commands, and the boxes that their points open. */
public final class DailyActivity extends Feature
{
    private List<Doc> tasks;
    private List<Doc> boxes;
    private final Doc times = new Doc(); // by task
    private int lastBox;

    @Override
    protected void register()
    {
        on("daily.quest.ls", this::list);
        on("daily.quest.reward", this::openBox);
        onNewPlayer(this::readContent);
        onNewDay(() -> {
            times.clear();
            lastBox = 0;
        });
    }

    private void readContent()
    {
        Doc content = data("quests");
        tasks = content.list("daily");
        boxes = content.list("boxes");
        for (Doc task : tasks)
        {
            List.of(task.text("commands").split("\\|")).forEach(key -> onDone(key, () -> count(task)));
        }
    }

    /** For what other features carry out within commands of their own. */
    void countAs(String command)
    {
        tasks.stream().filter(task -> List.of(task.text("commands").split("\\|")).contains(command)).forEach(this::count);
    }

    private void count(Doc task)
    {
        boolean isOpen = castleLevel() >= row(task.text("id")).integer("accept1");
        if (isOpen && times.number(task.text("id")) < task.number("totalTimes"))
        {
            times.add(task.text("id"), 1);
            after(Duration.ZERO, () -> push("push.daily.quest", Doc.of("quest", List.of(tell(task)))));
        }
    }

    private Doc tell(Doc task)
    {
        return task.pick("id", "totalTimes").set("times", times.number(task.text("id"))).set("totalNum", 1).set("num", 0);
    }

    private Doc list(Doc params)
    {
        List<Doc> promised = new ArrayList<>();
        boxes.forEach(box -> promised.add(box.pick("point").set("info", Goods.parse(box.text("reward")).promise())));
        return Doc.of("dailyQuest", tasks.stream().map(this::tell).toList(), "curReward", lastBox, "rewardList", promised);
    }

    private Doc openBox(Doc params)
    {
        long points = times.keySet().stream().mapToLong(id -> times.number(id) * row(id).number("point")).sum();
        Doc box = boxes.stream().filter(one -> one.integer("point") > lastBox && one.number("point") <= points)
                      .findFirst().orElse(null);
        if (box == null && lastBox > 0)
        {
            return new Doc(); // he has missed that the last one is open
        }
        found(box);
        lastBox = box.integer("point");
        return Doc.of("award", grant(Goods.parse(box.text("reward"))));
    }
}
