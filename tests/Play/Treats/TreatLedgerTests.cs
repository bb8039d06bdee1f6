using System;
using System.Linq;
using Engine;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;
using Roded.Flow;
using Roded.Saving;
using Roded.Touches;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Touches;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.WorldObjects;
using ZARQ.Worlds;

namespace Play;

/// <summary>Keeps books of every treat while somebody plays wildly, and sees to it that a pup can always be driven.</summary>
[Collection(Collection)]
public sealed class TreatLedgerTests : TownInside
{
    // Places with things to play with.
    private static readonly Vector3[] s_places =
    [
        new(0, 0, -3), new(-10, 0, -12), new(14, 0, -18), new(24, 0, 1), new(57.5f, 0, -1), new(61, 0, -10), new(43, 0, -12), new(81, 0, -1), new(114, 0, 8), new(125, 0, -2), new(104, 0, 1),
        new(46, 0, 55), new(40, 0, 50), new(5, 0, -54), new(44, 0, -60), new(106, 0, -60), new(60, 0, -123), new(66, 0, 40),
    ];

    private readonly Random _random = new(WildPlayer.Setting("TREAT_SEED", 1));
    private int _earned;
    private int _superTreats;
    private string _lastSteps = "";

    private static CharacterProgressionService Rewards => Locator.Get<CharacterProgressionService>();

    /// <summary>TREAT_STEPS=5000 plays for some minutes; TREAT_SEED=3 plays otherwise.</summary>
    [Fact]
    public void No_treat_is_lost_or_counted_twice_however_wildly_one_plays()
    {
        var seed = WildPlayer.Setting("TREAT_SEED", 1);
        GameEventDispatcher.AddEventHandler<TreatCollectedGameEvent>(OnTreat);
        GameEventDispatcher.AddEventHandler<RewardReceivedGameEvent>(OnReward);
        Start();
        var steps = WildPlayer.Setting("TREAT_STEPS", 250);
        for (var i = 1; i <= steps; i++)
        {
            Step();
            if (i % 125 == 0)
            {
                ComeToRest();
                Assert.True(_earned == Owned(), $"seed {seed}, step {i}: {_earned} earned, {Owned()} in the books.\n{_lastSteps}");
                Assert.True(CanDrive(), $"seed {seed}, step {i}: {Pup.CharacterName} is stuck at {Pup.Transform.Position} in {Pup.CurrentStateID}; {WhoHoldsIt()}.\n{_lastSteps}");
                _lastSteps = "";
            }
        }
        Assert.True(_earned > 5, $"only {_earned} treats were earned: this tells little");
    }

    public override void Dispose()
    {
        GameEventDispatcher.RemoveEventHandler<TreatCollectedGameEvent>(OnTreat);
        GameEventDispatcher.RemoveEventHandler<RewardReceivedGameEvent>(OnReward);
        base.Dispose();
    }

    private void OnTreat(TreatCollectedGameEvent treat)
    {
        // A treat that was thrown out is the player's at once, one that lay somewhere when it has landed.
        if (!treat.TreatController.IsSuperTreat && (!treat.IsCollected || !treat.TreatController.IsRewarded))
        {
            _earned++;
        }
    }

    private void OnReward(RewardReceivedGameEvent reward) => _superTreats += reward.IsSuperTreat ? 1 : 0;

    /// <summary>The treats in the meter and on their way there, and the price of all gifts so far.</summary>
    private int Owned()
    {
        var config = Locator.Get<ABTestService>().CharacterProgressionConfig;
        var gifts = GameConstants.AllCharacters.Distinct().Sum(pup => Enumerable.Range(0, SaveManager.Instance.Load($"{pup}Unlocks", 0)).Sum(config.GetPrizeRequirement));
        return Rewards.CurrentTreatCount() + Rewards.TreatsUnderWay + OwnedElsewhere() + gifts + _superTreats * config.SuperTreatPrizeCount;
    }

    // Each world has a meter of its own, which waits for the player to come back.
    private static int OwnedElsewhere() => GameConstants.ValidWorlds.Select(static world => Rewards.GetItemProgressionByWorld(world)).Distinct()
        .Where(static gifts => Alive(gifts) && gifts != Rewards.ItemProgression)
        .Sum(static gifts => SaveManager.Instance.Load($"{gifts.CurrentLinearTreatCountSaveKey}Num_Treats", 0));

    private void Step()
    {
        ComeHome();
        var what = _random.Next(100);
        _lastSteps += $"{what} ";
        switch (what)
        {
            case < 2:
                Restart();
                break;
            case < 8:
                Jump(s_places[_random.Next(s_places.Length)]);
                break;
            // Nobody can send a pup away that rides or works.
            case < 25 when FindTreat() is { } treat && Locator.Get<TouchNavigationService>().IsNavigationEnabled:
                Drive(treat.Transform.Position, 1.2f);
                break;
            case < 50 when FindThing() is { } thing:
                Tap(thing);
                break;
            default:
                Tap(new Vector2(_random.Next(1280), _random.Next(600)));
                break;
        }
        Run(_random.Next(4) == 0 ? 1.5f : 0.1f);
    }

    // A player who has got into a minigame begins anew in the town, with all treats.
    private void ComeHome()
    {
        if (!IsInTown)
        {
            App.End();
            Start();
            Assert.True(Owned() <= _earned, $"{_earned} earned, {Owned()} in the books");
            _earned = Owned();
        }
    }

    /// <summary>Closed in the middle of whatever is going on.</summary>
    private void Restart()
    {
        var owned = Owned();
        App.End();
        // Of those that were paid out some may never have appeared.
        _earned = owned;
        Start();
        // A treat may lie where the pup wakes up.
        Assert.True(_earned == Owned(), $"{owned} treats before the game was closed, {Owned()} after, {_earned - owned} of them new.\n{_lastSteps}");
    }

    private static void Jump(Vector3 place)
    {
        if (Pup is { CurrentStateID: var state } && state == eCharacterStateID.IDLE && PathWorld.Nearest(place, 8, out var ground))
        {
            Pup.GetCharacterController<NavigationController>().Agent.Warp(ground);
        }
    }

    private static TreatController? FindTreat()
        => Scenes.FindComponents<TreatController>().Where(static treat => !treat.IsCollected && treat.HasVisual).MinBy(static treat => (treat.Transform.Position - Pup.Transform.Position).LengthSquared);

    /// <summary>Where one of the things that can be touched is seen.</summary>
    private Vector2? FindThing()
    {
        if (Picture.MainCamera is not { } camera)
        {
            return null;
        }
        var points = Scenes.FindComponents<WorldObjectTouchReceiver>().Select(thing => camera.WorldToViewport(thing.Transform.Position + Vector3.Up * 0.7f))
            .Where(static point => point is { X: > 0.05f and < 0.95f, Y: > 0.05f and < 0.8f, Z: > 0 and < 25 }).ToArray();
        return points.Length > 0 && points[_random.Next(points.Length)] is var found ? new Vector2(found.X * 1280, found.Y * 720) : null;
    }

    /// <summary>Opens gifts, eats treats, leaves jobs.</summary>
    private void ComeToRest()
    {
        for (var i = 0; i < 40; i++)
        {
            Run(2);
            ComeHome();
            if (Locator.Get<UIService>().GetUIHandler(eUIHandlerType.CANCEL) is { IsShowing: true })
            {
                Tap(new Vector2(80, 640));
            }
            else if (FlowManager.Instance.CurrentView?.Key != "GAME_SCENE" || ItemProgressionService.PayoffInProgress(true))
            {
                Tap(new Vector2(640, 360));
            }
            else if (!Rewards.HasPendingTreat() && Pup.CurrentStateID == eCharacterStateID.IDLE && TouchManager.Instance.IsHandlingTouches && Locator.Get<TouchNavigationService>().IsNavigationEnabled)
            {
                return;
            }
        }
        Assert.Fail($"It never comes to rest: {Pup.CurrentStateID}, {Rewards.HasPendingTreat()}; {WhoHoldsIt()}.\n{_lastSteps}");
    }

    private static string WhoHoldsIt()
    {
        var agent = Pup.GetCharacterController<NavigationController>().Agent!;
        return $"screen {FlowManager.Instance.CurrentView?.Key}, navigation kept by {string.Join(", ", Locator.Get<TouchNavigationService>().NavigationOff.Owners.Select(static one => one.Owner))}, touches {TouchManager.Instance.IsHandlingTouches} {TouchManager.Instance.IsAllowed(null)}, "
            + $"busy {Pup.IsCharacterBusy}, agent {agent.IsActiveAndEnabled} {agent.IsOnGround} {agent.IsStopped} {agent.PathResult}, speed {agent.Speed}";
    }

    private bool CanDrive()
    {
        var start = Pup.Transform.Position;
        foreach (var point in (ReadOnlySpan<Vector2>)[new(640, 120), new(200, 330), new(1080, 330), new(640, 560)])
        {
            Tap(point);
            // In a corner it has to turn first.
            Run(3);
            if ((Pup.Transform.Position - start).Length > 0.5f || Pup.CurrentStateID != eCharacterStateID.IDLE)
            {
                ComeToRest();
                return true;
            }
        }
        return false;
    }
}
