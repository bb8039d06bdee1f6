using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Numbers;
using Engine.Objects;
using Engine.Screen.Letters;

namespace Engine.Screen.Controls;

/// <summary>One option of a <see cref="Dropdown"/>.</summary>
public sealed class DropdownOption
{
    public string Text = "";
    public Sprite? Picture;
}

/// <summary>Shows the chosen one of several lines, and all of them when it is touched.</summary>
public class Dropdown : Selectable, IPointerClick, ISubmitTarget
{
    private int _value;
    private SceneObject? _list;
    private SceneObject? _backdrop;

    public event Action<int>? ValueChanged;

    /// <summary>After changing the list in place, call <see cref="ShowChoice"/>.</summary>
    [Authored]
    public List<DropdownOption> Options { get; set; } = [];

    /// <summary>The place of the chosen option; 0 when there is none.</summary>
    [Authored]
    public int Value
    {
        get => Math.Clamp(_value, 0, Math.Max(0, Options.Count - 1));
        set => Set(value, isTold: true);
    }

    /// <summary>Shows the text of the choice.</summary>
    [Authored]
    public TextGraphic? Caption { get; set; }

    /// <summary>Shows its picture.</summary>
    [Authored]
    public Image? CaptionPicture { get; set; }

    /// <summary>The list that opens, switched off until then. A copy of it is shown.</summary>
    [Authored]
    public RectTransform? ListTemplate { get; set; }

    /// <summary>A toggle in the list with a text below it, copied for each option.</summary>
    [Authored]
    public Toggle? ItemTemplate { get; set; }

    /// <summary>An image inside the toggle, for the pictures of the options.</summary>
    [Authored]
    public Image? ItemPicture { get; set; }

    public bool IsOpen => Alive(_list);

    /// <summary>Changes the choice without telling anybody.</summary>
    public void SetQuietly(int value) => Set(value, isTold: false);

    public virtual void OnPointerClicked(PointerEvent pointer) => Open();

    public virtual void OnSubmitted() => Open();

    public void Open()
    {
        if (!CanInteract || IsOpen || !Alive(ListTemplate) || !Alive(ItemTemplate) || Canvas.Of(Transform) is not { } canvas)
        {
            return;
        }
        // Everything else is behind a pane that closes the list again.
        _backdrop = new SceneObject("Backdrop", canvas.Transform);
        ((RectTransform)_backdrop.Transform).Fill();
        _backdrop.AddComponent<Image>().Color = Color.Clear;
        _backdrop.AddComponent<Button>().Clicked += Close;

        var list = Instantiate(ListTemplate, ListTemplate.Parent);
        _list = list.SceneObject;
        _list.Name = "List";
        _list.SetActive(true);
        list.SetParent(canvas.Transform);
        FillList(list);
        Canvas.ForceLayout(list);
        KeepInside(list, canvas.RectTransform);
    }

    public void Close()
    {
        Destroy(_list);
        Destroy(_backdrop);
        _list = _backdrop = null;
        if (IsActiveAndEnabled)
        {
            Select();
        }
    }

    /// <summary>Shows the chosen option in the closed control.</summary>
    public void ShowChoice()
    {
        var choice = Value < Options.Count ? Options[Value] : null;
        if (Alive(Caption))
        {
            Caption.Text = choice?.Text ?? "";
        }
        if (Alive(CaptionPicture))
        {
            ShowPicture(CaptionPicture, choice);
        }
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        ShowChoice();
    }

    protected internal override void OnDisabled()
    {
        Close();
        base.OnDisabled();
    }

    private void FillList(RectTransform list)
    {
        // The copied item stands where its original does.
        var original = FindTwin(list, ListTemplate!, ItemTemplate!.Transform);
        Toggle? above = null;
        for (var i = 0; i < Options.Count; i++)
        {
            var item = Instantiate(original.SceneObject, original.Parent);
            item.Name = $"Item {i}";
            item.SetActive(true);
            if (item.GetComponentInChildren<TextGraphic>() is { } text)
            {
                text.Text = Options[i].Text;
            }
            if (Alive(ItemPicture))
            {
                ShowPicture(FindTwin(item.Transform, ItemTemplate.Transform, ItemPicture.Transform).SceneObject.GetComponent<Image>()!, Options[i]);
            }
            var toggle = item.GetComponent<Toggle>()!;
            toggle.SetQuietly(i == Value);
            // No key leads out of an open list.
            toggle.Navigation = new Navigation { Mode = NavigationMode.Explicit, Up = above };
            if (above is { } previous)
            {
                previous.Navigation = previous.Navigation with { Down = toggle };
            }
            above = toggle;
            var choice = i;
            toggle.ValueChanged += _ => Choose(choice);
            if (i == Value)
            {
                toggle.Select();
            }
        }
        original.SceneObject.SetActive(false);
    }

    private static void ShowPicture(Image image, DropdownOption? option)
    {
        image.Sprite = option?.Picture;
        image.ComponentEnabled = Alive(option?.Picture);
    }

    private void Choose(int choice)
    {
        Value = choice;
        Close();
    }

    private static Transform FindTwin(Transform copy, Transform original, Transform inner)
    {
        if (inner == original)
        {
            return copy;
        }
        return FindTwin(copy, original, inner.Parent!).GetChild(inner.SiblingIndex);
    }

    private static void KeepInside(RectTransform list, RectTransform canvas)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        list.GetCorners(corners);
        var lowest = canvas.ToLocal(corners[0]).Y - canvas.Rect.Y;
        if (lowest < 0)
        {
            list.AnchoredPosition -= new Vector2(0, lowest);
        }
    }

    private void Set(int value, bool isTold)
    {
        var before = Value;
        _value = value;
        ShowChoice();
        if (Value != before && isTold)
        {
            ValueChanged?.Invoke(Value);
        }
    }
}
