using Engine.Objects;
using Engine.Screen.Controls;
using Roded.UI;

namespace ZARQ.UI;

/// <summary>
/// Lets a control play with a piece of the screen. A toggle shows it while it is on; any other sends it away, and it comes
/// back by itself. One that has no way to go just shows itself again.
/// </summary>
public sealed class ElementPlayer : SceneComponent, IPointerPress, ISubmitTarget
{
    [Authored]
    private UIElementBehaviour _element;

    private Toggle _toggle;
    private bool _comesBack;

    public void OnPointerDown(PointerEvent pointer) => Play();

    public void OnPointerUp(PointerEvent pointer)
    {
    }

    public void OnSubmitted() => Play();

    protected override void OnCreated()
    {
        _toggle = GetComponent<Toggle>();
        if (Alive(_toggle))
        {
            _toggle.ValueChanged += ShowWhileOn;
        }
        _element.Hidden += ShowAgain;
    }

    private void Play()
    {
        if (Alive(_toggle))
        {
            return;
        }
        _comesBack = Alive(_element.HideTransitionInstance);
        if (_comesBack)
        {
            _element.Hide();
        }
        else
        {
            _element.Show();
        }
    }

    private void ShowWhileOn(bool isOn)
    {
        if (isOn)
        {
            _element.Show();
        }
        else
        {
            _element.Hide();
        }
    }

    private void ShowAgain(IHideable element)
    {
        if (_comesBack)
        {
            _comesBack = false;
            _element.Show();
        }
    }
}
