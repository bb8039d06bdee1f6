using System;
using System.Collections.Generic;
using Engine.Assets;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using ZARQ.Characters;
using ZARQ.Progression;
using ZARQ.Services;
using ZARQ.Utilities;
using ZARQ.Worlds;

namespace ZARQ.WorldObjects;

/// <summary>Shows which pup can help here: the current one, or else those that can, one after another.</summary>
public class CharacterHintPopupController : BaseHintPopupController
{
    public static readonly Vector3 SPIN_ROTATION = new(0, 180, 0);

    private const float SpinTime = 0.5f;

    [Serializable]
    public sealed class CharacterContainer
    {
        public CharacterName m_CharacterName;

        /// <summary>The pup's picture.</summary>
        public AssetReference MaterialAsset = new();
    }

    [Authored]
    private CharacterUIDefinition m_CharacterUIDefinition;

    /// <summary>The popup is shown only when other code asks for it.</summary>
    [Authored]
    private bool m_DynamicHint;

    [Authored]
    private Transform m_SpinAnchor;

    /// <summary>These get the colour of the pup.</summary>
    [Authored]
    private List<MeshRenderer> m_HintBackgrounds = [];

    [Authored]
    private List<MeshRenderer> m_CharacterButtonIcons = [];

    /// <summary>The pups in the order in which the popup shows them.</summary>
    [Authored]
    private List<CharacterContainer> m_CharacterContainerList = [];

    private readonly List<CharacterContainer> m_ValidCharacterContainers = [];
    private readonly ManualUpdateTimer m_SpinTimer = new(0) { IsHandlingPauseManager = true };
    private Tween m_SpinSequence;
    private bool m_IsCharacterValid;
    private bool m_NoValidCharacters;
    private CharacterContainer m_CurrentContainer;
    private int m_CurrentContainerIndex;
    private CharacterProgressionService m_ProgressionService;
    private AssetReference _currentAssetReference;

    public CharacterHintPopupController() => Run(m_SpinTimer, Spin);

    /// <summary>The pup that is played can help here.</summary>
    public bool CanTrigger => m_IsCharacterValid;

    public override bool IsPopupValid => m_IsCharacterValid;

    public override bool ShowSparkleParticle => m_IsCharacterValid && base.ShowSparkleParticle;

    protected bool HasNoValidCharacters => m_NoValidCharacters;

    /// <summary>The pup that a tap would fetch; none while nothing is shown.</summary>
    public CharacterName GetCurrentShownCharacterName() => IsShown && m_CurrentContainer is { } shown ? shown.m_CharacterName : CharacterName.NONE;

    public override void Initialize(WorldObject worldObject)
    {
        m_ProgressionService = Locator.Get<CharacterProgressionService>();
        base.Initialize(worldObject);
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { } pup)
        {
            OnCurrentCharacterChanged(pup);
        }
        if (m_DynamicHint)
        {
            Hide(true);
        }
    }

    public override void Dispose()
    {
        StopWaitingForPayoff();
        ReleaseAsset();
        m_SpinSequence?.Kill();
        base.Dispose();
    }

    public override void Show()
    {
        if (!m_NoValidCharacters)
        {
            base.Show();
        }
    }

    public override void OnCurrentCharacterChanged(Character newCharacter)
    {
        m_SpinSequence?.Kill(complete: true);
        m_ValidCharacterContainers.Clear();
        var pup = IfAlive(newCharacter)?.CharacterName ?? CharacterName.NONE;
        m_IsCharacterValid = IsValid(pup);
        if (m_IsCharacterValid)
        {
            m_CurrentContainer = m_CharacterContainerList.Find(container => container.m_CharacterName == pup) ?? m_CurrentContainer;
            m_CurrentContainerIndex = 0;
        }
        else
        {
            m_ValidCharacterContainers.AddRange(m_CharacterContainerList.FindAll(container => IsValid(container.m_CharacterName) && GameConstants.IsUnlocked(container.m_CharacterName)));
            m_CurrentContainerIndex = Math.Max(m_ValidCharacterContainers.IndexOf(m_CurrentContainer), 0);
            m_CurrentContainer = m_ValidCharacterContainers.Count > 0 ? m_ValidCharacterContainers[m_CurrentContainerIndex] : m_CurrentContainer;
        }
        ShowContainer();
        var hadNobody = m_NoValidCharacters;
        m_NoValidCharacters = !m_IsCharacterValid && m_ValidCharacterContainers.Count == 0;
        if (m_NoValidCharacters)
        {
            // A prize may bring the pup that can.
            IfAlive(m_ProgressionService)?.OnPayoffCompleted += ReinitializeOnPayoffCompleted;
            Hide(true);
        }
        else if (hadNobody)
        {
            IsShown = true;
        }
        base.OnCurrentCharacterChanged(newCharacter);
        if (IsShown && !m_DynamicHint)
        {
            Show();
        }
    }

    protected override void DoShow()
    {
        base.DoShow();
        if (m_IsCharacterValid || m_ValidCharacterContainers.Count < 2)
        {
            m_SpinTimer.Stop();
        }
        else
        {
            m_SpinTimer.Start(m_SpinTimerDuration);
        }
    }

    protected override void DoHide(bool snap)
    {
        base.DoHide(snap);
        m_SpinTimer.Stop();
    }

    protected virtual void ReleaseAsset()
    {
        if (_currentAssetReference is null)
        {
            return;
        }
        foreach (var icon in m_CharacterButtonIcons)
        {
            if (Alive(icon))
            {
                icon.SharedMaterials.Clear();
                icon.SceneObject.SetActive(false);
            }
        }
        _currentAssetReference.Release();
        _currentAssetReference = null;
    }

    private bool IsValid(CharacterName pup) => !Alive(WorldObject) || WorldObject.WorldObjectData is not { } data || data.IsCharacterValid(pup);

    private void StopWaitingForPayoff() => IfAlive(m_ProgressionService)?.OnPayoffCompleted -= ReinitializeOnPayoffCompleted;

    private void ReinitializeOnPayoffCompleted(string prizeId)
    {
        StopWaitingForPayoff();
        if (Locator.Get<CharacterService>()?.CurrentCharacter is { } pup)
        {
            OnCurrentCharacterChanged(pup);
        }
    }

    // Half round, and while nobody sees its face the next pup takes its place.
    private void Spin()
    {
        m_SpinSequence?.Kill();
        m_SpinSequence = Tweens.Sequence()
            .Append(m_SpinAnchor.TweenLocalRotation(SPIN_ROTATION, SpinTime, TurnWay.AsGiven).Relative().WithEase(Ease.Linear))
            .InsertCallback(SpinTime / 2, ShowNext)
            .OnCompleted(() => m_SpinTimer.Start(m_SpinTimerDuration));
    }

    private void ShowNext()
    {
        if (m_ValidCharacterContainers.Count > 1)
        {
            m_CurrentContainerIndex = (m_CurrentContainerIndex + 1) % m_ValidCharacterContainers.Count;
            m_CurrentContainer = m_ValidCharacterContainers[m_CurrentContainerIndex];
            ShowContainer();
        }
    }

    private void ShowContainer()
    {
        if (m_CurrentContainer is null)
        {
            return;
        }
        if (Alive(m_CharacterUIDefinition))
        {
            var color = m_CharacterUIDefinition.GetBaseColor(m_CurrentContainer.m_CharacterName);
            m_HintBackgrounds.ForEach(background => IfAlive(background)?.SetOverride("_Color", color));
        }
        if (m_CurrentContainer.MaterialAsset is { IsKeyValid: true } picture && picture != _currentAssetReference)
        {
            ReleaseAsset();
            _currentAssetReference = picture;
            picture.LoadAsync<Material>().Completed += ShowIcon;
        }
    }

    private void ShowIcon(AssetHandle<Material> loaded)
    {
        // Another picture may have been requested since.
        if (loaded != _currentAssetReference?.Handle || !Alive(loaded.Result))
        {
            return;
        }
        foreach (var icon in m_CharacterButtonIcons)
        {
            icon.SharedMaterials.Clear();
            icon.SharedMaterials.Add(loaded.Result);
            icon.SceneObject.SetActive(true);
        }
    }
}
