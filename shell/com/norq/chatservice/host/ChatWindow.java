package com.norq.chatservice.host;

import com.norq.chatservice.model.MsgItem;
import java.lang.reflect.Field;
import java.lang.reflect.InvocationTargetException;
import java.lang.reflect.Method;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.concurrent.ExecutorService;
import java.util.concurrent.Executors;
import java.util.concurrent.Future;
import server.Doc;
import server.Json;

/**
 * The chat and mail window, without a face. It lives on a thread of its own, from which it fetches what the game
 * announces as soon as its database is open. What a player does in it is said with {@link #call}.
 */
public final class ChatWindow
{
    private static final ExecutorService thread = Executors.newSingleThreadExecutor(work -> {
        Thread made = new Thread(work, "chat window");
        made.setDaemon(true);
        return made;
    });
    /** By channel: a type for the chat, an id for threads and rooms. Only the window's thread touches it. */
    private static final Map<String, List<Object>> held = new LinkedHashMap<>();
    private static volatile boolean isOpen;
    private static volatile boolean isBusy; // with what nobody has waited for

    private ChatWindow()
    {
    }

    /** Nobody has logged in yet. */
    public static void forget()
    {
        isOpen = false;
        run(held::clear);
    }

    public static void openDatabase(boolean isAnother)
    {
        isOpen = true;
        if (isAnother)
        {
            thread.execute(held::clear);
        }
    }

    /** Waits until it has done what it was told, and has said what it wants to say to the game. */
    public static void settle()
    {
        if (isBusy)
        {
            isBusy = false;
            run(() -> {});
        }
    }

    // From the game, which must not wait: it holds what the answers need

    public static void announceMessages(int index, String id)
    {
        fetch(() -> GameHost.getChatInfoArray(index, id), id);
    }

    public static void announceMails(int index)
    {
        fetch(() -> GameHost.getMailDataArray(index), "mails");
    }

    public static void announceUsers(int index)
    {
        fetch(() -> GameHost.getUserInfoArray(index), "users");
    }

    /** For the letter that the game is writing: the head of the player's alliance. */
    public static void selectMember()
    {
        isBusy = true;
        thread.execute(() -> GameHost.selectChatRoomMember("", "Mirela", "1000002"));
    }

    private interface Fetching
    {
        Object[] fetch();
    }

    private static void fetch(Fetching fetching, String channel)
    {
        if (!isOpen)
        {
            return;
        }
        isBusy = true;
        thread.execute(() -> {
            Object[] records = fetching.fetch();
            for (Object record : records == null ? new Object[0] : records)
            {
                boolean isChat = channel.equals("0") && record instanceof MsgItem;
                String key = isChat ? String.valueOf(((MsgItem) record).channelType) : channel;
                held.computeIfAbsent(key, none -> new ArrayList<>()).add(record);
            }
        });
    }

    // For whoever stands in for the player

    /**
     * Calls a native of GameHost on the window's thread, with a JSON list of arguments, and waits for its answer, which
     * is given as JSON. Null can be an argument.
     */
    public static String call(String name, String arguments)
    {
        List<?> given = (List<?>) Json.read(arguments);
        Method method = Arrays.stream(GameHost.class.getMethods())
                            .filter(each -> each.getName().equals(name) && each.getParameterCount() == given.size())
                            .findFirst().orElseThrow(() -> new IllegalArgumentException("no native " + name));
        Object[] values = new Object[given.size()];
        for (int i = 0; i < values.length; i++)
        {
            values[i] = fit(given.get(i), method.getParameterTypes()[i]);
        }
        Object[] answer = new Object[1];
        run(() -> answer[0] = invoke(method, values));
        return Json.write(readable(answer[0]));
    }

    /** What was fetched into that channel, as JSON; all that was announced has arrived. */
    public static String read(String channel)
    {
        List<Object> records = new ArrayList<>();
        run(() -> records.addAll(held.getOrDefault(channel, List.of())));
        return Json.write(readable(records.toArray()));
    }

    private static void run(Runnable work)
    {
        try
        {
            Future<?> done = thread.submit(work);
            done.get();
        }
        catch (Exception error)
        {
            throw new IllegalStateException(error);
        }
    }

    private static Object invoke(Method method, Object[] values)
    {
        try
        {
            return method.invoke(null, values);
        }
        catch (IllegalAccessException | InvocationTargetException error)
        {
            throw new IllegalStateException(error);
        }
    }

    private static Object fit(Object value, Class<?> type)
    {
        if (value instanceof Number number)
        {
            return type == int.class ? (Object) number.intValue() : (Object) number.longValue();
        }
        return value;
    }

    private static Object readable(Object answer)
    {
        if (answer instanceof Object[] records)
        {
            return Arrays.stream(records).map(ChatWindow::fieldsOf).toList();
        }
        return answer;
    }

    private static Object fieldsOf(Object record)
    {
        if (record == null)
        {
            return new Doc();
        }
        Doc fields = new Doc();
        for (Field field : record.getClass().getFields())
        {
            try
            {
                fields.set(field.getName(), field.get(record));
            }
            catch (IllegalAccessException error)
            {
                throw new IllegalStateException(error);
            }
        }
        return fields;
    }
}
