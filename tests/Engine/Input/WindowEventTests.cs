using System.Numerics;
using Nerith.Robot;
using SDL;
using static SDL.SDL3;

namespace Nerith.Engine.Tests;

public sealed unsafe class WindowEventTests
{
    [Fact]
    public Task What_the_window_system_reports_becomes_the_players_input() => GameThread.Run(() =>
    {
        var display = Display.Current ?? Display.Open("Test", 1334, 750, hidden: true);
        display.Resize(800, 600);
        Loop.Start();
        Loop.Step(1 / 30f);

        // Windows count from the top, the game from the bottom.
        SDL_Event mouse = default;
        mouse.button = new SDL_MouseButtonEvent
        {
            type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN,
            button = 1,
            down = true,
            x = 100,
            y = 50
        };
        Push(mouse);
        Assert.Equal((new Vector2(100, 550), true), (Input.Primary.Position, Input.Primary.WentDown));
        mouse.button.type = SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;
        mouse.button.down = false;
        Push(mouse);

        // The second finger stays the second when the first is lifted, and the next one takes the free place.
        Input.IsMultiTouch = true;
        Push(Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 7), Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 9));
        Push(Finger(SDL_EventType.SDL_EVENT_FINGER_UP, 7), Finger(SDL_EventType.SDL_EVENT_FINGER_DOWN, 8));
        Loop.Step(1 / 30f);
        Assert.Equal([(0, new Vector2(400, 450)), (1, new Vector2(400, 450))],
            Input.Touches.Select(touch => (touch.Id, touch.Position)));

        SDL_Event key = default;
        key.key =
            new SDL_KeyboardEvent { type = SDL_EventType.SDL_EVENT_KEY_DOWN, key = SDL_Keycode.SDLK_AC_BACK, down = true };
        Push(key);
        Assert.True(Input.WentDown(Key.Escape));

        SDL_Event quit = default;
        quit.type = (uint)SDL_EventType.SDL_EVENT_QUIT;
        Push(quit);
        Assert.True(Loop.IsQuitting);
        Loop.Stop();
    });

    [Fact]
    public Task A_hidden_window_of_another_size_takes_no_touch_away() => GameThread.Run(() =>
    {
        Studio.OpenDisplay(640, 480);
        Studio.OpenDisplay(800, 600);
        Loop.Start();
        Input.Feed(new(DeviceEventKind.PointerDown, Position: new(100, 100)));
        Loop.Step(1 / 30f);
        Assert.True(Input.Primary.IsDown);
        Loop.Stop();
    });

    static SDL_Event Finger(SDL_EventType type, ulong finger)
    {
        SDL_Event happened = default;
        happened.tfinger = new SDL_TouchFingerEvent { type = type, fingerID = (SDL_FingerID)finger, x = 0.5f, y = 0.25f };
        return happened;
    }

    static void Push(params SDL_Event[] events)
    {
        for (var i = 0; i < events.Length; i++)
            fixed (SDL_Event* happened = &events[i])
                SDL_PushEvent(happened);
        Loop.Step(1 / 30f);
    }
}
