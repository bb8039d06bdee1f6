using System;
using System.Collections.Generic;
using Roded.Pausing;
using ZARQ.Services;

namespace ZARQ.Tests.Services;

public sealed class ServicesHandlerTests : GameTest
{
    private static readonly List<string> s_log = [];

    [Fact]
    public void Services_come_move_and_go_each_in_its_order_whoever_breaks()
    {
        s_log.Clear();
        var handler = Make<Handler>();
        handler.InitializeServices();
        handler.UpdateServices(1);
        handler.LateUpdateServices(1);
        handler.CleanUpServices();
        handler.RemoveServices();
        Assert.Equal(
            "Save+ Character+ Hint+ Character: Hint: Save: Character. Hint. Save. Character- Hint- Save-", string.Join(' ', s_log));
        Assert.Equal(4, Complaints.Count);
        Assert.Null(Locator.Get<Save>());
    }

    [Fact]
    public void In_a_pause_only_those_go_on_that_handle_it_themselves()
    {
        s_log.Clear();
        var handler = Make<Menu>();
        handler.InitializeServices();
        s_log.Clear();
        PauseManager.Instance.Pause();
        handler.UpdateServices(1);
        handler.LateUpdateServices(1);
        Assert.Equal(["Clock:", "Clock."], s_log);
        PauseManager.Instance.Resume();
        handler.UpdateServices(1);
        Assert.Equal(["Clock:", "Clock.", "Hint:", "Clock:"], s_log);
    }

    private sealed class Menu : ServicesHandler
    {
        protected override void SetupServices()
        {
            SetupService<Hint>();
            SetupService<Clock>();
        }
    }

    private sealed class Clock() : Noted(eServiceInitializationPriority.Save)
    {
        public override bool IsHandlingPauseManager => false;
    }

    private sealed class Handler : ServicesHandler
    {
        protected override void SetupServices()
        {
            SetupService<Hint>();
            SetupService<Character>();
            SetupService<Save>();
        }
    }

    private sealed class Save() : Noted(eServiceInitializationPriority.Save);

    private sealed class Hint() : Noted(eServiceInitializationPriority.Hint);

    private sealed class Character() : Noted(eServiceInitializationPriority.Character);

    private abstract class Noted(eServiceInitializationPriority name) : IService
    {
        public eServiceInitializationPriority InitializationPriority => name;

        public virtual bool IsHandlingPauseManager => true;

        public void Initialize() => Do('+');

        public void UpdateService(float deltaTime) => Do(':');

        public void LateUpdateService(float deltaTime) => Do('.');

        public void Dispose() => Do('-');

        private void Do(char what)
        {
            s_log.Add(GetType().Name + what);
            if (this is Character)
            {
                throw new InvalidOperationException("It is broken.");
            }
        }
    }
}
