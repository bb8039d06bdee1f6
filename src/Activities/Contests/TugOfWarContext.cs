using System;
using System.Collections.Generic;
using System.Linq;
using Engine.Assets;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Roded.Audio;
using Roded.Audio.Voiceovers.Assets;
using Roded.Extensions;
using ZARQ.Assets;
using ZARQ.Characters;
using ZARQ.Services;
using ZARQ.UI;
using ZARQ.Utilities;
using ZARQ.Zones;

namespace ZARQ.WorldObjects;

/// <summary>Holds what all states of a tug of war share: the opponent, the rope between two mouths, and the growls.</summary>
public sealed class TugOfWarContext : WorldObjectContext
{
    /// <summary>A pup that can be the opponent, with its model there.</summary>
    [Serializable]
    public class sCharacterAssetReference
    {
        public CharacterName m_CharacterName;
        public string m_AssetReference = "";
    }

    private const string MOUTH_ANCHOR = "MouthAnchor";
    private const string COLOR = "_Color";

    private readonly LentControl<TapUIHandler> m_TapUIHandler = new(eUIHandlerType.TAP);
    private readonly LentControl<CountdownUIHandler> m_CountdownUIHandler = new(eUIHandlerType.COUNTDOWN);
    private readonly List<AssetHandle<SceneObject>> m_Handles = [];
    private readonly Growl m_PupGrowl = new();
    private readonly Growl m_OpponentGrowl = new();

    /// <summary>From mouth to mouth.</summary>
    [Authored, Needed]
    private LineRenderer m_Rope;

    /// <summary>Hangs in its middle.</summary>
    [Authored, Needed]
    private Transform m_Flag;

    [Authored]
    private List<sCharacterAssetReference> m_CharacterAssetReferences = [];

    [Authored, Needed]
    private Transform m_OpponentAnchor;

    [Authored]
    private CameraZone m_CameraZone;

    private CharacterName m_PreviousCharacterName = CharacterName.NONE;
    private CharacterName m_CurrentCharacterName = CharacterName.NONE;
    private CharacterName m_OpponentCharacterName = CharacterName.NONE;
    private int m_CurrentOpponentIndex = -1;
    private Action m_OpponentLoaded;
    private AssetVisual m_OpponentAssetVisual;
    private Transform m_OpponentMouthAnchor;
    private Transform m_CurrentCharacterMouthAnchor;
    private TweenSequence m_RopeFade;

    // As it stood in the town; null if it wasn't there.
    private Character m_TakenOut;

    public event Action OpponentLoaded { add => Handlers.AddOnce(ref m_OpponentLoaded, value); remove => m_OpponentLoaded -= value; }

    public LineRenderer Rope => m_Rope;

    public Transform Flag => m_Flag;

    /// <summary>Null while nobody has come.</summary>
    [AliveOrNull]
    public AssetVisual OpponentAssetVisual => IfAlive(m_OpponentAssetVisual);

    /// <summary>How the one at the other end moves.</summary>
    [AliveOrNull]
    public CharacterAnimationController OpponentMoves => OpponentAssetVisual?.GetFirstAsset<CharacterAnimationController>();

    [AliveOrNull]
    public LoadableUIHandler TapButtonUIHandler => m_TapUIHandler.Stand;

    [AliveOrNull]
    public LoadableUIHandler CountdownUIHandler => m_CountdownUIHandler.Stand;

    public bool IsCountdownUILoaded => m_CountdownUIHandler.Control is not null;

    public override void Initialize(Dictionary<string, object> initializationParameters)
    {
        base.Initialize(initializationParameters);
        SetCameraZoneEnable(false);
        m_PupGrowl.OnOver = PlayCurrentCharactersGrowlVO;
        m_OpponentGrowl.OnOver = PlayOpponentRandomGrowlVO;
    }

    public override void UpdateContext(float deltaTime)
    {
        base.UpdateContext(deltaTime);
        m_PupGrowl.Update(deltaTime);
        m_OpponentGrowl.Update(deltaTime);
    }

    public override void Dispose()
    {
        base.Dispose();
        m_RopeFade?.Kill();
        Stage.Leave(this, Pup);
        UnloadOpponent();
        ReleaseTapUI();
        ReleaseGameCountdownUI();
        StopAllGrowlVOs();
    }

    /// <summary>Chooses the next opponent. For a new pup it begins with the first one that isn't the pup itself.</summary>
    public void SetNextOpponent()
    {
        m_CurrentCharacterName = Pup?.CharacterName ?? CharacterName.NONE;
        var others = m_CharacterAssetReferences.FindAll(other => other.m_CharacterName != m_CurrentCharacterName);
        m_CurrentOpponentIndex = m_PreviousCharacterName == m_CurrentCharacterName ? m_CurrentOpponentIndex + 1 : 0;
        m_OpponentCharacterName = others[m_CurrentOpponentIndex % others.Count].m_CharacterName;
        m_PreviousCharacterName = m_CurrentCharacterName;
    }

    /// <summary>Takes the pup out of the town and puts it at the other end.</summary>
    public void LoadOpponent()
    {
        m_TakenOut = Locator.Get<CharacterService>()?.Characters.FirstOrDefault(pup => Alive(pup) && !pup.IsDeactivated && pup.CharacterName == m_OpponentCharacterName);
        IfAlive(m_TakenOut)?.SetActiveStatus(false, forceSet: false);
        if (GetAssetReference(m_OpponentCharacterName) is not { Length: > 0 } looks)
        {
            return;
        }
        var instance = new AssetReference { Key = looks }.InstantiateAsync();
        m_Handles.Add(instance);
        instance.Completed += OnOpponentLoaded;
    }

    public void UnloadOpponent()
    {
        (m_OpponentAssetVisual, m_OpponentMouthAnchor, m_CurrentCharacterMouthAnchor) = (null, null, null);
        m_Handles.ForEach(static instance => instance.Release());
        m_Handles.Clear();
        // The player may have called it meanwhile, in its other form.
        if (IfAlive(m_TakenOut) is { IsDeactivated: true } rival && Locator.Get<CharacterService>()?.GetCharacterOtherForm(rival) is not { IsDeactivated: false })
        {
            rival.SetActiveStatus(true, forceSet: false);
            rival.CharacterContext?.SetState(eCharacterStateID.INACTIVE);
        }
        m_TakenOut = null;
    }

    public string GetAssetReference(CharacterName character) => m_CharacterAssetReferences.Find(one => one.m_CharacterName == character)?.m_AssetReference;

    /// <summary>The opponent's, then the pup's.</summary>
    public Vector3[] GetCharacterMouthAnchorsPosition()
    {
        if (!Alive(m_OpponentMouthAnchor))
        {
            // Most pups have no more than a mouth there.
            m_OpponentMouthAnchor = IfAlive(OpponentAssetVisual?.GetAsset<Transform>(MOUTH_ANCHOR)) ?? OpponentAssetVisual?.GetAsset<Transform>("Mouth");
        }
        if (!Alive(m_CurrentCharacterMouthAnchor))
        {
            m_CurrentCharacterMouthAnchor = Pup?.GetCharacterController<BasePickupController>()?.AttachmentAnchor;
        }
        return [IfAlive(m_OpponentMouthAnchor)?.Position ?? Vector3.Zero, IfAlive(m_CurrentCharacterMouthAnchor)?.Position ?? Vector3.Zero];
    }

    public void UpdateRopeAndFlagPosition()
    {
        var mouths = GetCharacterMouthAnchorsPosition();
        m_Rope.Points.Clear();
        m_Rope.Points.AddRange(mouths);
        m_Flag.Position = (mouths[0] + mouths[1]) / 2;
    }

    /// <summary>Lets rope and flag appear or vanish. They have materials of their own.</summary>
    public void FadeRope(bool isShown, float seconds)
    {
        m_RopeFade?.Kill();
        m_RopeFade = Tweens.Sequence();
        if (isShown)
        {
            SetRopeActive(true);
        }
        foreach (var renderer in (Renderer[])[m_Rope, m_Flag.GetComponentInChildren<Renderer>(includeInactive: true)])
        {
            if (Alive(renderer))
            {
                m_RopeFade.Join(renderer.SharedMaterials[0].TweenAlpha(COLOR, isShown ? 1 : 0, seconds));
            }
        }
        if (!isShown)
        {
            m_RopeFade.OnCompleted(() => SetRopeActive(false));
        }
    }

    public void SetCameraZoneEnable(bool enable) => IfAlive(m_CameraZone)?.SetEnabled(enable);

    /// <summary>Switches the hints of the area, which are off during the game.</summary>
    public void EnableAreaWorldObjectHints(bool enable) => Locator.Get<HintService>()?.AreaHintsOff.Set(this, !enable);

    public void LoadTapButton() => m_TapUIHandler.Load();

    public void LoadGameCountdownUI() => m_CountdownUIHandler.Load();

    public void ReleaseTapUI() => m_TapUIHandler.Release();

    public void ReleaseGameCountdownUI() => m_CountdownUIHandler.Release();

    /// <summary>Plays growls one after another until they are stopped.</summary>
    public void PlayCurrentCharactersGrowlVO() => m_PupGrowl.Play(m_CurrentCharacterName);

    /// <inheritdoc cref="PlayCurrentCharactersGrowlVO"/>
    public void PlayOpponentRandomGrowlVO() => m_OpponentGrowl.Play(m_OpponentCharacterName);

    public void StopCharacterGrowlAudio() => m_PupGrowl.Stop();

    public void StopOpponentGrowlAudio() => m_OpponentGrowl.Stop();

    public void StopAllGrowlVOs()
    {
        StopCharacterGrowlAudio();
        StopOpponentGrowlAudio();
    }

    private void SetRopeActive(bool isActive)
    {
        m_Rope.SceneObject.SetActive(isActive);
        m_Flag.SceneObject.SetActive(isActive);
    }

    private void OnOpponentLoaded(AssetHandle<SceneObject> instance)
    {
        instance.Completed -= OnOpponentLoaded;
        if (Alive(instance.Result) && instance.Result.GetComponent<AssetVisual>() is { } looks)
        {
            m_OpponentAssetVisual = looks;
            looks.Transform.SetParent(m_OpponentAnchor);
            looks.Transform.SetIdentity();
            OpponentMoves?.Initialize(null);
        }
        Guard.Raise(m_OpponentLoaded);
    }

    /// <summary>A pup that growls as long as it pulls.</summary>
    private sealed class Growl
    {
        private readonly ManualUpdateTimer m_Duration = new(0) { IsHandlingPauseManager = true };
        private VoiceoverResource m_AudioClip;

        public Action OnOver { set => m_Duration.OnDone = value; }

        public void Update(float deltaTime) => m_Duration.UpdateTimer(deltaTime);

        public void Play(CharacterName pup)
        {
            Stop();
            m_AudioClip = Locator.Get<CharacterService>()?.GetCharacterVOData(pup) is { m_RandomGrowlVO.Length: > 0 } lines ? VOController.GetRandomVoiceOver(lines.m_RandomGrowlVO) : null;
            if (Alive(m_AudioClip))
            {
                ZARQAudioManager.Existing?.PlaySFXIfVOEnabled(m_AudioClip.AudioClip);
                m_Duration.Start(VOController.GetClipLength(m_AudioClip));
            }
        }

        public void Stop()
        {
            if (IfAlive(m_AudioClip) is { } clip)
            {
                AudioManager.Existing?.StopSFX(clip.AudioClip);
                clip.OnEnded();
                m_AudioClip = null;
            }
            m_Duration.Stop();
        }
    }
}
