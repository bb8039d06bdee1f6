/*
 * Places things written in the short words of Things.words.json and checks what they become:
 * states that follow touch and time, sounds, a camera shot and a touch box. The constructor first
 * copies the real word file to where the tests write their resources, so the tests hold for the
 * words that are in use. Each test then places its own thing and drives it by touches, time or
 * forced ends of states.
 */
using System;
using System.IO;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Audio;
using ZARQ.Services;

namespace ZARQ.Tests.WorldObjects;

/// <summary>The words that the things of the town are written with mean what they say.</summary>
public sealed class ShortWordsTests : WorldObjectTest
{
    /// <summary>
    /// Climbs from the folder of the test program until the content folder is found below one. The
    /// climb ends only there, so the tests have to run from somewhere inside the tree that holds
    /// it.
    /// </summary>
    public ShortWordsTests()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(at.FullName, "content/Things/Things.words.json")))
        {
            at = at.Parent;
        }
        Write("Things.words.json", File.ReadAllText(Path.Combine(at.FullName, "content/Things/Things.words.json")));
    }

    /// <summary>
    /// Heats names its own goal for when its time is up, and that goal goes before its "then".
    /// Cools names none and has no "then", so it goes on to the next in the list, which is Broken.
    /// </summary>
    private const string Kettle = """
        {
          "touch": [[0, 1, 0], [2, 3, 4]],
          "states": [
            { "name": "Cold", "onTouch": "Heats" },
            { "name": "Cools", "after": 1 },
            { "name": "Broken" },
            { "name": "Heats", "after": [2, "Cools"], "do": [{ "type": "Teller", "Name": "whistle" }], "then": "Broken" }
          ]
        }
        """;

    [Fact]
    public void A_touch_and_time_lead_from_state_to_state()
    {
        var kettle = Place(Kettle);
        Assert.Equal((new Vector3(0, 1, 0), new Vector3(2, 3, 4)), (kettle.GetComponent<BoxCollider>().Center, kettle.GetComponent<BoxCollider>().Size));
        string State() => kettle.Context.CurrentState.StateId;

        kettle.Context.OnTouchBegan();
        Assert.Equal("Heats", State());
        Turn(1.9f);
        Assert.Equal("Heats", State());
        // 1.9 and 0.2 make 2.1 seconds, just past the 2 that Heats lasts.
        Turn(0.2f);
        Assert.Equal("Cools", State());
        ExpectTold("whistle on", "whistle off", "whistle broken off");
        Turn(1.1f);
        Assert.Equal("Broken", State());
        // Each time anew.
        kettle.Context.SetState("Cold");
        kettle.Context.OnTouchBegan();
        Assert.Equal("Heats", State());
        Assert.Empty(Complaints);
    }

    /// <summary>Of two racers side by side the second one comes a moment later.</summary>
    [Fact]
    public void The_sounds_of_a_joke_are_heard_once_whoever_else_comes()
    {
        Write("Audio/SFX/Quack.silence", "1");
        var audio = AudioManager.Instance;
        Frames(1);
        var duck = Place("""{ "states": [{ "name": "Hops", "sounds": [[0.1, "Quack"]] }] }""");
        Turn(0.2f);
        // The first quack began 0.1 seconds after the state did. If this arrival started the
        // sounds again, a second source would be playing after the next turn.
        duck.Context.OnWithinZone(null);
        Turn(0.2f);
        Assert.Single(audio.SFXAudioSourceList, static source => source.IsPlaying);
    }

    [Fact]
    public void The_camera_sees_more_than_the_thing_while_a_state_wants_it()
    {
        var cameras = Make<SandboxCameraService>();
        Locator.Set(cameras);
        var thing = Place("""{ "states": [{ "name": "Waits" }, { "name": "Throws", "camera": ["Ball"], "then": "Waits" }], "children": [{ "name": "Ball" }] }""");
        Assert.False(cameras.Spotlight.Shots.IsHeld);
        // The first forced end leads from Waits to Throws, which takes the shot. The second goes
        // back by "then" and must let go of it.
        thing.ForceEndCurrentState();
        Assert.Equal(["Ball"], cameras.Spotlight.Shot.Keeps.ConvertAll(static seen => seen.SceneObject.Name));
        thing.ForceEndCurrentState();
        Assert.False(cameras.Spotlight.Shots.IsHeld);
    }

    [Fact]
    public void What_answers_touches_can_be_touched_where_it_is_seen()
    {
        var thing = Place("""{ "turn": 30, "states": [{ "name": "Waits", "onTouch": "Waits" }], "children": [{ "name": "Looks", "at": [0, 2, 0], "size": [1, 4, 1], "components": ["Block"] }] }""");
        // The child is seen as 1 by 4 by 1 around a height of 2, and each side of the box is half
        // a metre longer. The turn of 30 does not widen it, as the box is measured in the thing's
        // own space.
        var box = thing.GetComponent<BoxCollider>();
        // With room for a child's finger around it.
        Assert.Equal((new Vector3(0, 2, 0), new Vector3(1.5f, 4.5f, 1.5f)), (box.Center, box.Size));
        Assert.NotNull(thing.WorldObjectTouchReceiver);
    }
}

/// <summary>Looks like a cube of a metre.</summary>
public sealed class Block : SceneComponent
{
    /// <summary>
    /// Bounds of one metre around zero make the written size of the child the size that is seen.
    /// </summary>
    protected internal override void OnCreated() => SceneObject.AddComponent<MeshRenderer>().Mesh = new Mesh { Bounds = new Bounds(Vector3.Zero, Vector3.One) };
}
