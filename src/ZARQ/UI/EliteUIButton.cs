using Engine.Numbers;
using Engine.Objects;
using Roded.UI.Components;

namespace ZARQ.UI;

/// <summary>A button of the display with a picture of its own while it is pressed, and more that may change with it.</summary>
public class EliteUIButton : ActionUIButton
{
    [Authored]
    protected string m_IconUpSpriteName = "";

    [Authored]
    protected string m_IconDownSpriteName = "";

    [Authored]
    protected SceneObject m_ButtonDownAdditionalVisual;

    [Authored]
    protected SceneObject m_ButtonUpAdditionalVisual;

    [Authored]
    protected bool m_CustomButtonDownScale;

    [Authored]
    protected Vector3 m_ButtonDownLocalScale = Vector3.One;

    [Authored]
    protected bool m_UseCustomIconObjectDownScale;

    [Authored]
    protected Vector3 m_CustomIconObjectDownScale = Vector3.One;

    private Vector3 m_InitialLocalScale = Vector3.One;

    public string IconUpSpriteName { get => m_IconUpSpriteName; set => m_IconUpSpriteName = value; }

    public string IconDownSpriteName { get => m_IconDownSpriteName; set => m_IconDownSpriteName = value; }

    public override void RefreshVisualStartState()
    {
        SwitchIconSprite(m_IconUpSpriteName);
        m_InitialLocalScale = Transform.LocalScale;
        base.RefreshVisualStartState();
        UpdateButtonVisuals(isUp: true);
    }

    public override bool OnButtonDown()
    {
        var isTaken = base.OnButtonDown();
        Show(isUp: false);
        return isTaken;
    }

    public override void OnButtonUp()
    {
        base.OnButtonUp();
        Show(isUp: true);
    }

    public override void OnButtonFire()
    {
        base.OnButtonFire();
        Show(isUp: true);
    }

    public override void OnButtonCancel()
    {
        base.OnButtonCancel();
        Show(isUp: true);
    }

    public void UpdateButtonVisuals(bool isUp)
    {
        if (Alive(m_ButtonUpAdditionalVisual))
        {
            m_ButtonUpAdditionalVisual.SetActive(isUp);
        }
        if (Alive(m_ButtonDownAdditionalVisual))
        {
            m_ButtonDownAdditionalVisual.SetActive(!isUp);
        }
        if (m_CustomButtonDownScale)
        {
            Transform.LocalScale = isUp ? m_InitialLocalScale : m_ButtonDownLocalScale;
        }
        if (m_UseCustomIconObjectDownScale && Alive(IconObject))
        {
            IconObject.LocalScale = isUp ? Vector3.One : m_CustomIconObjectDownScale;
        }
    }

    public void SetIconToDownPosition() => PlaceIcon(IconObjectDownOffset);

    public void RefreshIconPosition() => PlaceIcon(Vector3.Zero);

    private void PlaceIcon(Vector3 offset)
    {
        if (Alive(IconObject))
        {
            IconObject.LocalPosition = IconObjectInitialPosition + offset;
        }
    }

    private void Show(bool isUp)
    {
        if (IsActive && IsEnabled)
        {
            SwitchIconSprite(isUp ? m_IconUpSpriteName : m_IconDownSpriteName);
            UpdateButtonVisuals(isUp);
        }
    }
}

/// <summary>A switch of the display that shows one thing while it is on and another while it is off.</summary>
public class EliteUIToggleButton : UIToggleButton
{
    [Authored]
    protected SceneObject m_ButtonOnAdditionalVisual;

    [Authored]
    protected SceneObject m_ButtonOffAdditionalVisual;

    public override void SetButtonOn(bool isOn)
    {
        base.SetButtonOn(isOn);
        if (Alive(m_ButtonOnAdditionalVisual))
        {
            m_ButtonOnAdditionalVisual.SetActive(isOn);
        }
        if (Alive(m_ButtonOffAdditionalVisual))
        {
            m_ButtonOffAdditionalVisual.SetActive(!isOn);
        }
    }
}
