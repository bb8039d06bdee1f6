using Engine.Motion;
using Engine.Objects;
using ZARQ.Assets;
using ZARQ.Services;

namespace ZARQ.Characters;

/// <summary>Lets the pup that was played before be seen on the one that carries it.</summary>
public class LoadPreviousPupVisualCharacterController : BaseCharacterController, ICharacterNotification
{
    [Authored]
    private Transform m_LoadAnchor;

    /// <summary>Moved while nobody is carried.</summary>
    [Authored]
    private Animator m_DummyAnimator;

    /// <summary>Which of the form's animators moves the carried pup.</summary>
    [Authored]
    private int m_AnimatorIndex;

    private AssetVisual m_CopyAssetVisual;

    public override void Initialize(Character character)
    {
        base.Initialize(character);
        Locator.Get<CharacterService>()?.RegisterNotificationReceiver(this);
    }

    public override void Dispose()
    {
        Locator.Get<CharacterService>()?.UnregisterNotificationReceiver(this);
        RemoveCopy();
        base.Dispose();
    }

    public void OnCurrentCharacterChanged(Character newCurrentCharacter)
    {
        if (Alive(m_CopyAssetVisual))
        {
            m_Character.GetCharacterController<CharacterAnimationController>()?.ReplaceAnimator(m_DummyAnimator, m_AnimatorIndex);
            RemoveCopy();
        }
        if (newCurrentCharacter == m_Character)
        {
            ShowPreviousPup();
        }
    }

    private void ShowPreviousPup()
    {
        if (Locator.Get<CharacterService>() is not { } characters || characters.GetCharacter(characters.PreviousCharacterID)?.AssetVisual is not { } previous)
        {
            return;
        }
        m_CopyAssetVisual = Instantiate(previous, m_LoadAnchor);
        m_CopyAssetVisual.SceneObject.SetActive(true);
        Locator.Get<TouchNavigationService>()?.SetCharacterMarker(m_Character.CharacterName);
        if (m_CopyAssetVisual.GetFirstAsset<Animator>() is { } animator)
        {
            m_Character.GetCharacterController<CharacterAnimationController>()?.ReplaceAnimator(animator, m_AnimatorIndex);
        }
    }

    private void RemoveCopy()
    {
        if (Alive(m_CopyAssetVisual))
        {
            Destroy(m_CopyAssetVisual.SceneObject);
        }
        m_CopyAssetVisual = null;
    }
}
