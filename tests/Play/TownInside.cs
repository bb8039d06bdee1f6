using System;
using System.IO;
using System.Linq;
using Engine;
using Engine.Device;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Entity;
using ZARQ.Services;
using ZARQ.Progression;
using ZARQ.Worlds;

namespace Play;

/// <summary>
/// Runs the town in the process of the test, which can look into each frame and call any method. Only one can run at a time: derived
/// classes must be in the collection "Town inside".
/// </summary>
public abstract class TownInside : IDisposable
{
    public const string Collection = "Town inside";

    protected const float Frame = 1 / 60f;

    private readonly string _saves = Directory.CreateTempSubdirectory("hound-squad-").FullName;

    protected static Character Pup => Locator.Get<CharacterService>().CurrentCharacter;

    /// <summary>Not while a game of its own has taken the place of the town.</summary>
    // Minigames have pups, too, but no gifts.
    protected static bool IsInTown => Alive(Locator.Get<CharacterProgressionService>()) && Locator.Get<CharacterService>() is { } pups && Alive(pups.CurrentCharacter);

    public virtual void Dispose()
    {
        App.End();
        Directory.Delete(_saves, recursive: true);
        GC.SuppressFinalize(this);
    }

    /// <summary>Begins with the current saves, and waits until the pup can drive. With a picture, a frame is only painted when that is asked for.</summary>
    protected void Start(bool hasFixedClock = true, string? content = null, bool hasPicture = false)
    {
        App.Start(new AppOptions
        {
            ContentRoot = content ?? ProjectContent.Folder,
            UserFolder = _saves,
            HasWindow = hasPicture,
            IsOffscreen = hasPicture,
            HasFixedClock = hasFixedClock,
            Assemblies = ZARQ.GameAssemblies.All,
            Scenes = ["Initialization"],
            StartScene = "Town",
        });
        Picture.PaintsOnlyStills = hasPicture;
        for (var i = 0; i < 6000 && !IsReady(); i++)
        {
            App.RunFrame(Frame);
        }
        // The loading screen goes, and the camera comes to the pup.
        for (var i = 0; i < 90; i++)
        {
            App.RunFrame(Frame);
        }

        static bool IsReady() => Locator.Get<CharacterService>()?.CurrentCharacter?.CurrentStateID == eCharacterStateID.IDLE
            && Locator.Get<SandboxAreaService>() is { } areas && areas.GetSandboxAreaHandler(areas.GetLocation(Pup.Transform.Position)) is not null && Picture.MainCamera is not null;
    }

    protected void Run(float seconds)
    {
        for (var i = 0; i < seconds * 60; i++)
        {
            App.RunFrame(Frame);
            Look();
        }
    }

    protected void Tap(Vector2 place)
    {
        Input.AddFinger(0, TouchPhase.Began, place);
        Run(0.08f);
        Input.AddFinger(0, TouchPhase.Ended, place);
        Run(0.04f);
    }

    protected static T[] FindAll<T>() where T : SceneComponent
        => [.. Scenes.All.SelectMany(static scene => scene.Roots).SelectMany(static root => root.GetComponentsInChildren<T>(includeInactive: true))];

    /// <summary>To the place where one arrives. False when nobody does.</summary>
    protected static bool TravelTo(Location to)
    {
        var hasArrived = false;
        SetOut(to, () => hasArrived = true);
        for (var i = 0; i < 1800 && !hasArrived; i++)
        {
            App.RunFrame(Frame);
        }
        return hasArrived;
    }

    /// <summary>Begins the way to another place, and tells when one is there.</summary>
    public static void SetOut(Location to, Action arrives)
    {
        var journey = new SandboxTeleportData { SourceObject = to };
        journey.SetDestination(to, eEntityDataType.EntityData, SandboxTeleportData.CHARACTER_SPAWN_ANCHOR_DEFAULT_ID);
        var travel = Locator.Get<SandboxTeleportService>();
        travel.OnTeleportDone += Arrive;
        travel.Teleport(journey);

        void Arrive()
        {
            travel.OnTeleportDone -= Arrive;
            arrives();
        }
    }

    /// <summary>Is called after each frame.</summary>
    protected virtual void Look()
    {
    }

    /// <summary>As one drives by taps: never further than can be seen.</summary>
    protected void Drive(Vector3 to, float seconds)
    {
        for (var i = 0; i < seconds * 60 && IsInTown; i++)
        {
            var way = (to - Pup.Transform.Position) with { Y = 0 };
            if (way.Length < 1.5f)
            {
                return;
            }
            if (i % 60 == 0)
            {
                Pup.GetCharacterController<NavigationController>().MoveTo(way.Length > 18 ? Pup.Transform.Position + way.Normalized * 18 : to, updateMovingDirection: true, isTap: true);
            }
            App.RunFrame(Frame);
            Look();
        }
    }
}
