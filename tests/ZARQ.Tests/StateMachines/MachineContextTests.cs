using System;
using System.Collections.Generic;
using Engine.Objects;
using ZARQ.StateMachines;
using ZARQ.Utilities;

namespace ZARQ.Tests.StateMachines;

/// <summary>A pup that rests, digs and runs, and tells what it is told.</summary>
public sealed class MachineContextTests : GameTest
{
    private readonly List<string> _told = [];
    private readonly PupMachine _machine;

    public MachineContextTests()
    {
        _machine = Make<PupMachine>("Pup");
        PupState rest = Add("Rest"), dig = Add("Dig"), run = Add("Run");
        dig.After = rest;
        run.After = run;
        _machine.States.AddRange([null, rest, dig, run, Add("Dig")]);
        _machine.First = rest;
    }

    public sealed class PupMachine : MachineContext
    {
        public MachineState First { set => m_InitialState = value; }

        public bool MovesItself { set => m_UseEngineUpdate = value; }
    }

    public sealed class PupState : MachineState
    {
        [NotAuthored]
        public List<string> Told = [];

        public MachineState After { set => m_NextState = value; }

        public override void OnBegin()
        {
            base.OnBegin();
            Told.Add($"{StateId} begins");
        }

        public override void OnEnd()
        {
            Told.Add($"{StateId} ends");
            base.OnEnd();
        }

        public override void OnCancel()
        {
            base.OnCancel();
            Told.Add($"{StateId} is broken off");
        }

        public override void UpdateMachineState(float deltaTime) => Told.Add($"{StateId} {deltaTime}");

        public override void Dispose() => Told.Add($"{StateId} goes");
    }

    /// <summary>Barks every second and whenever somebody is thanked, until it has had enough.</summary>
    public sealed class BarkingState : MachineState
    {
        private readonly ManualUpdateTimer _next = new(1);

        [NotAuthored]
        public List<string> Told = [];

        [NotAuthored]
        public int Enough = 3;

        public BarkingState() => Run(_next, Bark);

        public MachineState After { set => m_NextState = value; }

        public override void OnBegin()
        {
            base.OnBegin();
            Hear<HeroMissionPayoffGameEvent>(_ => Bark());
            AtEnd(() => Told.Add("Quiet"));
            _next.Start();
        }

        public override void UpdateMachineState(float deltaTime) => Told.Add("Waits");

        private void Bark()
        {
            Told.Add("Bark");
            _next.Start();
            if (--Enough == 0)
            {
                OnEnd();
            }
        }
    }

    private PupState Add(string id)
    {
        var state = _machine.SceneObject.AddComponent<PupState>();
        (state.StateId, state.Told) = (id, _told);
        return state;
    }

    private void Expect(params string[] told)
    {
        Assert.Equal(told, _told);
        _told.Clear();
    }

    [Fact]
    public void One_state_runs_until_it_ends_or_another_breaks_in()
    {
        _machine.SetState("Rest");
        Expect();
        _machine.Initialize(null);
        _machine.StartContext();
        _machine.UpdateContext(0.5f);
        _machine.SetState("Rest");
        Expect("Rest begins", "Rest 0.5");

        _machine.SetState("Dig");
        Expect("Rest is broken off", "Dig begins");
        _machine.CurrentMachineState.OnEnd();
        Expect("Dig ends", "Rest begins");
        Assert.Equal("Dig", _machine.PreviousStateId);

        _machine.CurrentMachineState.OnEnd();
        _machine.UpdateContext(1);
        Expect("Rest ends");
        Assert.Null(_machine.CurrentMachineState);
        Assert.Throws<ArgumentException>(() => _machine.SetState("Fly"));
    }

    [Fact]
    public void A_state_that_follows_itself_goes_on_without_beginning_again()
    {
        _machine.Initialize(null);
        _machine.SetState("Run");
        _machine.CurrentMachineState.OnEnd();
        _machine.UpdateContext(1);
        Expect("Run begins", "Run ends", "Run 1");
    }

    [Theory]
    [InlineData("ends")]
    [InlineData("is broken off")]
    [InlineData("goes")]
    public void What_a_state_has_begun_ends_with_it_on_every_way_out(string way)
    {
        var barking = _machine.SceneObject.AddComponent<BarkingState>();
        (barking.StateId, barking.Told, barking.After) = ("Bark", _told, _machine.GetState("Rest") as MachineState);
        _machine.States.Add(barking);
        _machine.Initialize(null);
        _machine.SetState("Bark");
        _machine.UpdateContext(1);
        HeroMissionPayoffGameEvent.SendEvent();
        Expect("Bark", "Waits", "Bark");
        switch (way)
        {
            case "ends":
                // Its own countdown ends it, and then it has no turn any more.
                _machine.UpdateContext(1);
                Expect("Bark", "Quiet", "Rest begins");
                break;
            case "is broken off":
                _machine.SetState("Rest");
                Expect("Quiet", "Rest begins");
                break;
            default:
                _machine.Dispose();
                Expect("Rest goes", "Dig goes", "Run goes", "Dig goes", "Quiet");
                break;
        }
        HeroMissionPayoffGameEvent.SendEvent();
        barking.UpdateCountdowns(1);
        Expect();
    }

    [Fact]
    public void One_that_moves_itself_stops_doing_so_when_somebody_else_does()
    {
        _machine.MovesItself = true;
        _machine.Initialize(null);
        _machine.SetState("Run");
        Frames(1);
        _machine.UpdateContext(7);
        Frames(1);
        Assert.Equal(3, _told.Count);
        Assert.Equal("Run 7", _told[^1]);
        Assert.Contains("Pup's manual update is called, but it has (m_UseEngineUpdate) checked", Assert.Single(Complaints));
    }

    [Fact]
    public void A_destroyed_one_lets_its_states_go()
    {
        _machine.Initialize(null);
        _machine.SetState("Run");
        _told.Clear();
        _machine.Dispose();
        _machine.SetState("Rest");
        _machine.UpdateContext(1);
        Expect("Rest goes", "Dig goes", "Run goes", "Dig goes");
    }

    [Fact]
    public void States_let_go_of_what_they_hold_when_their_pup_is_destroyed()
    {
        _machine.Initialize(null);
        _machine.SetState("Run");
        _told.Clear();
        Destroy(_machine.SceneObject);
        Frames(1);
        Expect("Rest goes", "Dig goes", "Run goes", "Dig goes");
        Assert.Empty(Complaints);
    }
}
