using System.Collections.Generic;
using Engine;
using Engine.Drawing;
using Engine.Motion;
using Engine.Objects;
using Roded.Flow;
using ZARQ.Characters;
using ZARQ.Services;

namespace ZARQ.GameScene;

/// <summary>Plays a game scene that was opened alone, without the screens that lead to it: brings its services up and starts its game.</summary>
public sealed class LocationStandalone : SceneComponent, ICharacterNotification
{
    [Authored, Needed]
    private ServicesHandler _services;

    /// <summary>Follows the played pup.</summary>
    [Authored, Needed]
    private VirtualCamera _companion;

    /// <summary>The pups that stand beside the played one.</summary>
    [Authored]
    private List<CharacterName> _pups = [];

    /// <summary>Plays this form of a pup wherever it stands; otherwise the ground decides.</summary>
    [Authored]
    private CharacterID _form;

    private List<IGameSetup> _setups;
    private bool _isPlaying;

    public void OnCurrentCharacterChanged(Character newCurrentCharacter)
        => _companion.Follow = _companion.LookAt = newCurrentCharacter.LookAtAnchor ?? newCurrentCharacter.Transform;

    protected override void OnCreated()
    {
        if (Alive(FlowManager.Existing))
        {
            // The game runs, with services of its own.
            Destroy(SceneObject);
        }
    }

    protected override void OnFirstFrame()
    {
        _services.InitializeServices();
        if (Locator.Get<CharacterService>() is { } characters)
        {
            characters.RegisterNotificationReceiver(this);
            if (_form != CharacterID.NONE)
            {
                characters.OverrideInitialCharacter(_form);
            }
        }
        _setups = _services.GetGameSetups();
        _setups.ForEach(static setup => setup.SetupGame());
    }

    protected override void OnFrame()
    {
        if (!_isPlaying && _setups.TrueForAll(static setup => setup.IsReady()))
        {
            _isPlaying = true;
            if (Locator.Get<CharacterService>() is { } characters)
            {
                Locator.Get<UIService>()?.StartGame();
                characters.StartGame();
                // Elsewhere they come with the ground they stand on.
                _pups.ForEach(pup => characters.LoadOtherCharacter(pup, null, false));
            }
        }
        _services.UpdateServices(Clock.Delta);
        Tweens.StepGameClock(Clock.Delta);
    }

    protected override void OnLateFrame() => _services.LateUpdateServices(Clock.Delta);

    protected override void OnDestroyed()
    {
        if (_setups is null)
        {
            return;
        }
        _services.CleanUpServices();
        _services.RemoveServices();
    }
}
