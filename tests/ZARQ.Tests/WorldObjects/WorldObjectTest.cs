using System.Collections.Generic;
using Engine.Assets;
using Engine.Objects;
using ZARQ.Services;
using ZARQ.WorldObjects;

namespace ZARQ.Tests.WorldObjects;

/// <summary>A town with nothing but the world objects that a test writes, as content does.</summary>
public abstract class WorldObjectTest : GameTest
{
    private int _written;

    protected WorldObjectTest()
    {
        Service = Make<WorldObjectService>("Services");
        Locator.Set(Service);
        Service.Initialize();
    }

    protected WorldObjectService Service { get; }

    /// <summary>What the <see cref="Teller"/>s were told, in its order.</summary>
    protected static List<string> Told => Teller.Told;

    public override void Dispose()
    {
        Service.Dispose();
        Told.Clear();
        base.Dispose();
    }

    /// <summary>Places a template that is a world object, and lets it be set up.</summary>
    protected WorldObject Place(string template)
    {
        var name = $"Thing{_written++}";
        Write(name + ".template.json", template);
        var placed = Instantiate(Resources.Load<SceneObject>(name)).GetComponent<WorldObject>();
        Frames(1);
        Told.Clear();
        return placed;
    }

    protected void Turn(float seconds = 0.1f)
    {
        Service.UpdateService(seconds);
        Service.LateUpdateService(seconds);
    }

    /// <summary>The same in small steps, with all else that moves.</summary>
    protected void Live(float seconds)
    {
        for (var i = 0; i < seconds * 20; i++)
        {
            Frames(1, 0.05f);
            Turn(0.05f);
        }
    }

    protected static void ExpectTold(params string[] expected)
    {
        Assert.Equal(expected, Told);
        Told.Clear();
    }
}

/// <summary>A behaviour that tells what happens to it.</summary>
public sealed class Teller : WorldObjectBehavior
{
    public string Name = "";

    /// <summary>Ends its state as soon as it begins.</summary>
    public bool Ends;

    public bool Fails;

    public static List<string> Told { get; } = [];

    public override void ActivateBehavior() => Tell("on");

    public override void DeactivateBehavior() => Tell("off");

    public override void OnCancel() => Tell("broken off");

    public override void TriggerBehavior() => Tell("triggered");

    public override void Dispose() => Tell("gone");

    private void Tell(string what)
    {
        Told.Add($"{Name} {what}");
        if (Fails)
        {
            throw new System.InvalidOperationException("It fails.");
        }
        if (Ends && what == "on")
        {
            CurrentWorldObject.ForceEndCurrentState();
        }
    }
}
