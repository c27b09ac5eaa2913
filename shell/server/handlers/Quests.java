package server.handlers;

import java.time.Duration;
import java.util.HashSet;
import java.util.List;
import java.util.Set;
import server.Doc;
import server.Feature;
import server.Goods;

/** The player's "task" list: each follows what he reaches, and gives way to the next when it is claimed. */
public final class Quests extends Feature
{
    private static final int COMPLETE = 1;

    private final Set<String> claimed = new HashSet<>();

    @Override
    protected void register()
    {
        on("task.reward.get", this::claim);
        on("get.rd.info", params -> Doc.of("reward", boxOf(params.text("rewardId")).promise()));
        on("quest.stage.rd", this::openBox);
        on("praise.receive", this::completeOutside);
        on("user.update.taskId", params -> user().setAll(params.pick("taskId")).pick("taskId"));
        onChange(this::pushProgress);
    }

    private void pushProgress()
    {
        List<Doc> advanced = player().list("task").stream().filter(this::advance).map(Doc::copy).toList();
        if (!advanced.isEmpty())
        {
            push("task.push", Doc.of("task", advanced));
        }
    }

    /** Whether it has come further. What was reached once stays, also when the soldiers fall. */
    private boolean advance(Doc task)
    {
        long target = row(task.text("id")).number("para2");
        long reached = Math.min(feature(Goals.class).reached(task.text("id")), target);
        if (reached <= task.number("num"))
        {
            return false;
        }
        task.set("num", reached).set("state", reached == target ? COMPLETE : 0);
        return true;
    }

    private Doc claim(Doc params)
    {
        Doc ofTheWar = feature(ServerWars.class).claim(params.text("id"));
        if (ofTheWar != null)
        {
            return ofTheWar;
        }
        String followed = feature(Goals.class).next(params.text("id"));
        if (claimed.contains(params.text("id"))) // the player has missed that, and what came next
        {
            Doc known = player().find("task", "id", followed);
            return Doc.of("reward", List.of()).setAll(known == null ? new Doc() : Doc.of("task", known));
        }
        Doc task = found(player().find("task", "id", params.text("id")));
        require(task.integer("state") == COMPLETE);

        claimed.add(task.text("id"));
        player().list("task").remove(task);
        player().add("taskCompleteNum", 1);
        Doc reply = Doc.of("reward", grant(Goods.promisedIn(task.list("reward"))));
        return followed.isEmpty() ? reply : reply.set("task", give(followed));
    }

    // Stages: so many claimed quests open a box, and the next stage begins.

    private Doc openBox(Doc params)
    {
        int id = player().doc("mixedInfo").integer("taskCompleteId");
        Doc stage = id == 0 ? new Doc() : row(id); // behind the last box there is none
        if (id == 0 || player().number("taskCompleteNum") < stage.number("para1"))
        {
            require(id == 0 || stage.number("para0") > 0); // else he has missed that the last box is open
            return Doc.of("taskCompleteId", id, "nextRdInfo", boxOf(stage.text("reward")).promise(), "reward", List.of());
        }

        Doc next = rows("quest_stage").stream()
                       .filter(other -> other.number("para0") == stage.number("para1"))
                       .findFirst()
                       .orElse(new Doc());
        player().doc("mixedInfo").set("taskCompleteId", next.integer("id"));
        return Doc.of("taskCompleteId", next.integer("id"), "nextRdInfo", boxOf(next.text("reward")).promise(),
                      "reward", grant(boxOf(stage.text("reward"))));
    }

    private Goods boxOf(String rewardId)
    {
        return Goods.parse(data("quests").doc("stageRewards").text(rewardId));
    }

    /** The player has seen the app's page or the fan page, which is all that their quests ask for. */
    private Doc completeOutside(Doc params)
    {
        Doc task = player().find("task", "id", params.integer("platforom") == 1 ? "2900101" : "2900102");
        if (task != null)
        {
            task.set("num", row(task.text("id")).number("para2")).set("state", COMPLETE);
            after(Duration.ZERO, () -> push("task.push", Doc.of("task", List.of(task.copy()))));
        }
        return new Doc();
    }

    private Doc give(String id)
    {
        Doc task = Doc.of("id", id, "state", 0, "num", 0, "reward", feature(Goals.class).rewardOf(id).promise());
        advance(task);
        player().list("task").add(task);
        return task;
    }
}
