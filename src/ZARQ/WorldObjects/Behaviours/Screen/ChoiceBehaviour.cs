using System.Collections.Generic;
using Engine.Motion;
using Engine.Objects;
using ZARQ.Audio;
using ZARQ.Services;
using ZARQ.UI;

namespace ZARQ.WorldObjects;

/// <summary>Shows one of several things, and lets the arrows of the display lead to the next. The chosen one stays visible.</summary>
public class ChoiceBehaviour : WorldObjectBehavior
{
    [Authored]
    private List<SceneObject> m_Choices = [];

    [Authored]
    private string m_SwitchSFX = "";

    private int m_Chosen;

    public override void ActivateBehavior()
    {
        base.ActivateBehavior();
        if (Locator.Get<UIService>()?.GetUIHandler(eUIHandlerType.LEFT_RIGHT_BUTTON) is LeftRightUIHandler arrows)
        {
            arrows.OnLeftUIButtonFired += GoBack;
            arrows.OnRightUIButtonFired += GoOn;
            AtEnd(() => arrows.OnLeftUIButtonFired -= GoBack);
            AtEnd(() => arrows.OnRightUIButtonFired -= GoOn);
        }
        Show(m_Chosen);
    }

    private void GoBack() => Change(-1);

    private void GoOn() => Change(1);

    private void Change(int by)
    {
        SFX.Play(m_SwitchSFX);
        Show((m_Chosen + by + m_Choices.Count) % m_Choices.Count);
    }

    private void Show(int index)
    {
        m_Chosen = index;
        for (var i = 0; i < m_Choices.Count; i++)
        {
            m_Choices[i].SetActive(i == index);
        }
        var place = m_Choices[index].Transform;
        Tweens.Kill(place);
        place.LocalScale = Engine.Numbers.Vector3.One * 0.6f;
        place.TweenScale(1, 0.35f).WithEase(Ease.OutBack);
    }
}
