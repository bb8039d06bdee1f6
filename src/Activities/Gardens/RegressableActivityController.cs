using System;
using System.Collections.Generic;
using System.Globalization;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using static ZARQ.Utilities.RegressionGameEvent;
using static ZARQ.WorldObjects.WorldObjectPickupBehaviour;

namespace ZARQ.WorldObjects;

/// <summary>
/// A plant that grows by stages from what a pup brings, and can fall back. Its states tell the stages with a
/// <see cref="RegressionGameEventBehaviour"/>. It saves what was planted and how far that has grown, also when its area is reset.
/// </summary>
[EndsActivity]
public class RegressableActivityController : WorldObjectBaseController
{
    /// <summary>Kind, stage and health.</summary>
    public const string RegressionDataFormat = "{0},{1},{2}";

    public const string RegressionDataKey = "RegressionData";

    private const int Nothing = -1;

    [Authored]
    private bool _handleCancelUI = true;

    /// <summary>From the first on.</summary>
    [Authored]
    private List<RegressableData> _stages = [];

    /// <summary>The kinds of plants.</summary>
    [Authored]
    private List<PerVisualData> _visualTypes = [];

    /// <summary>The state that the player can leave by the cancel button.</summary>
    [Authored]
    private string _gameplayStateID = "";

    [Authored]
    private LocalAssetAnchor _finalStageVisualAnchor;

    /// <summary>While nothing grows.</summary>
    [Authored]
    private WorldObjectState _idleState;

    /// <summary>The first of all, which leads to where it had come.</summary>
    [Authored]
    private WorldObjectState _loadState;

    /// <summary>The model of the first stage.</summary>
    [Authored]
    private MeshRenderer _stageOneRampedRenderer;

    [Authored]
    private ReceiveItemBehaviour _receiveItemBehaviour;

    [Authored]
    private PickupCharacterHintController _hintController;

    private int _stage = Nothing;

    // As the state of the stage: healthy, regressed, otherwise regressed.
    private int _health = Nothing;

    private PerVisualData _currentVisual;

    // The kind that was brought or read from the saves, until it is planted.
    private ePickupType _upcomingVisuals = ePickupType.None;

    /// <summary>Below 0 nothing is planted, and a sign asks for it.</summary>
    public int Stage
    {
        get => _stage;
        set
        {
            _stage = value;
            if (Alive(_hintController))
            {
                _hintController.CheckForPickup = value < 0;
            }
        }
    }

    public int Health => _health;

    public ePickupType VisualType => _currentVisual.VisualType;

    private bool HasStage => _stage >= 0 && _stage < _stages.Count;

    [AliveOrNull]
    private WorldObjectSaveLoadController Saving => WorldObject?.GetController<WorldObjectSaveLoadController>();

    [AliveOrNull]
    private static UIHandler CancelButton => Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.CANCEL);

    public override void Initialize(WorldObject worldObject)
    {
        base.Initialize(worldObject);
        Read(Saving?.DoNoResetLoad(RegressionDataKey));
        Hear<WorldObjectInteractionGameEvent>(OnInteractionGameEventReceived);
        Hear<RegressionGameEvent>(OnRegressionGameEventReceived);
    }

    public override void Dispose()
    {
        CancelButton?.UIButtonFired -= OnCanceled;
        base.Dispose();
    }

    public override void OnNewStateBegin(WorldObjectContext context)
    {
        base.OnNewStateBegin(context);
        if (!_handleCancelUI)
        {
            return;
        }
        if (context.PreviousState?.StateId == _gameplayStateID)
        {
            CancelButton?.UIButtonFired -= OnCanceled;
        }
        else if (context.CurrentWorldObjectState?.StateId == _gameplayStateID)
        {
            CancelButton?.UIButtonFired += OnCanceled;
        }
    }

    private void OnCanceled(UIHandler handler)
    {
        if (WorldObject?.Context is not { CurrentWorldObjectState: not null } context)
        {
            return;
        }
        CancelButton?.UIButtonFired -= OnCanceled;
        if (GetCurrentHealthState() is { } state)
        {
            context.SetState(state);
        }
        SandboxActivityGameEvent.SendEvent(WorldObject.WorldObjectData, SandboxActivityGameEvent.eSandboxActivityStatus.ENDED,
            SandboxActivityGameEvent.eCompleteDetail.BACK_BUTTON, popupEnabled: false, forceEnd: false, percentScore: 0);
    }

    // A seed is in the hole. It is planted by the next step that it grows.
    private void OnInteractionGameEventReceived(WorldObjectInteractionGameEvent interaction)
    {
        if (interaction.EventType == WorldObjectInteractionGameEvent.eEventType.COMPLETE_PICKUP && IfAlive(_receiveItemBehaviour) is { CorrectItemFound: true }
            && IfAlive(interaction.WorldObject)?.GetController<LostItemController>() is { } seed)
        {
            ResetController();
            _upcomingVisuals = seed.PickupType;
        }
    }

    private void OnRegressionGameEventReceived(RegressionGameEvent regression)
    {
        if (!ReferenceEquals(regression.WorldObject, WorldObject))
        {
            return;
        }
        if (regression.LoadGame)
        {
            LoadGame();
        }
        if (!regression.SaveRegressionState)
        {
            return;
        }
        if (ReferenceEquals(WorldObject.Context.CurrentWorldObjectState, _idleState))
        {
            if (_stage == Nothing)
            {
                return;
            }
            ResetController();
        }
        Change(regression.RegressionType);
        Saving?.DoNoResetSave(string.Format(CultureInfo.InvariantCulture, RegressionDataFormat, _currentVisual.VisualType, _stage, _health), RegressionDataKey);
    }

    private void Change(eRegressionType type)
    {
        switch (type)
        {
            case eRegressionType.HealthyToRegressed or eRegressionType.OtherRegressedToRegressed:
                _health = 1;
                break;
            case eRegressionType.HealthyToOtherRegressed:
                _health = 2;
                break;
            case eRegressionType.ToHealthy:
                _health = 0;
                if (_stage == 0)
                {
                    PaintSprout();
                }
                break;
            case eRegressionType.Evovled:
                if (_stage == Nothing && _upcomingVisuals != ePickupType.None)
                {
                    SetCurrentVisuals(_upcomingVisuals, Nothing);
                    _upcomingVisuals = ePickupType.None;
                }
                else if (_stage < _stages.Count)
                {
                    Stage = Math.Min(_stage + 1, _stages.Count - 1);
                }
                _health = 0;
                break;
            case eRegressionType.Regressed:
                Stage = _stage - 1;
                if (HasStage)
                {
                    IfAlive(_stages[_stage].InitializeState)?.OverrideNextState(_stages[_stage].RegressedState);
                }
                break;
        }
    }

    private void LoadGame()
    {
        var target = _idleState;
        if (HasStage && _upcomingVisuals != ePickupType.None)
        {
            SetCurrentVisuals(_upcomingVisuals, _stage);
            target = _stages[_stage].InitializeState;
            if (GetCurrentHealthState() is { } state)
            {
                target.OverrideNextState(state);
            }
        }
        IfAlive(_loadState)?.OverrideNextState(target);
        WorldObject.ForceEndCurrentState();
    }

    [AliveOrNull]
    private WorldObjectState GetCurrentHealthState() => !HasStage ? null : IfAlive(_health switch
    {
        0 => _stages[_stage].HealthyState,
        1 => _stages[_stage].RegressedState,
        2 => _stages[_stage].OtherRegressedState,
        _ => null,
    });

    private void SetCurrentVisuals(ePickupType type, int forcedStage)
    {
        var index = _visualTypes.FindIndex(visual => visual.VisualType == type);
        if (index < 0)
        {
            return;
        }
        _currentVisual = _visualTypes[index];
        if (WorldObject.WorldObjectData is { } data && data.GetCustomDataValue(WorldObjectData.TELEMETRY_NAME_KEY, out var format, cachedOnly: true))
        {
            data.SetCustomData(WorldObjectData.TELEMETRY_NAME_KEY, string.Format(CultureInfo.InvariantCulture, format, type));
        }
        Stage = forcedStage == Nothing ? 0 : forcedStage;
        PaintSprout();
        IfAlive(_finalStageVisualAnchor)?.SetAssetReference(_currentVisual.FinalStageExtraVisualReference);
        for (var i = 0; i < _currentVisual.HigherStageVisualReferences?.Count && i + 1 < _stages.Count; i++)
        {
            IfAlive(_stages[i + 1].AssetAnchor)?.SetAssetReference(_currentVisual.HigherStageVisualReferences[i]);
        }
    }

    private void PaintSprout()
    {
        if (Alive(_stageOneRampedRenderer) && _currentVisual.SproutMaterial is { } material)
        {
            _stageOneRampedRenderer.SharedMaterials = [material];
        }
    }

    private void ResetController()
    {
        Stage = Nothing;
        _health = Nothing;
        _currentVisual = default;
    }

    // Saved values that make no sense are left out.
    private void Read(string saved)
    {
        if (saved?.Split(',') is [var kind, var stageText, var healthText] && Enum.TryParse(kind, out ePickupType type) && type != ePickupType.None
            && int.TryParse(stageText, CultureInfo.InvariantCulture, out var stage) && stage >= 0 && stage < _stages.Count
            && int.TryParse(healthText, CultureInfo.InvariantCulture, out var health))
        {
            _upcomingVisuals = type;
            Stage = stage;
            _health = health;
        }
    }

    /// <summary>A stage of the plant.</summary>
    [Serializable]
    public struct RegressableData
    {
        /// <summary>The state in which this stage begins, after growing or loading.</summary>
        public WorldObjectState InitializeState;
        public WorldObjectState HealthyState;
        public WorldObjectState RegressedState;
        public WorldObjectState OtherRegressedState;

        /// <summary>The model of this stage; empty for the first one.</summary>
        public BaseAssetAnchor AssetAnchor;
    }

    /// <summary>A kind of plant, with its models.</summary>
    [Serializable]
    public struct PerVisualData
    {
        public ePickupType VisualType;
        public Material SproutMaterial;

        /// <summary>From the second stage on.</summary>
        public List<AssetReference> HigherStageVisualReferences;

        /// <summary>An additional model for the last stage.</summary>
        public AssetReference FinalStageExtraVisualReference;
    }
}
