using System;
using System.Collections.Generic;
using Engine.Drawing;
using Engine.Motion;
using Engine.Numbers;
using Engine.Objects;
using Engine.Physics;
using Roded.Audio;
using Roded.Cameras;
using Roded.FrameHooks;
using Roded.Localization;
using Roded.Localization.Locales;
using Roded.Patterns.Observer;
using Roded.Services;
using Roded.Sprites;
using Roded.Sprites.Animations;
using Roded.UI.Components;
using Roded.UI.Components.Text;
using Roded.UI.Scrollers;
using Roded.UI.Scrollers.Behaviours;
using Roded.UI.Scrollers.Draggable;
using ZARQ.UI.Widgets;

namespace ZARQ.UI;

/// <summary>
/// A book to fill with stickers. A tap puts a sticker on the page, one finger moves it, and two fingers turn it. The book
/// uses all classes of the interface kit, as an example for people who build with them.
/// </summary>
public sealed class StickerBook : ItemManager
{
    /// <summary>The first sticker goes when there is one more.</summary>
    private const int MostStickers = 80;

    private const float EntrySize = 118;
    private const float SizeInTray = 0.86f;
    private const float Layer = 0.005f;
    private const float FlingSpeed = 3400;

    [Authored, Needed]
    private RodedSpriteAtlasData m_Atlas;

    [Authored]
    private int m_Count = 500;

    [Authored, Needed]
    private DraggableScrollItemController m_Tray;

    [Authored, Needed]
    private ScrollTouchController m_TrayStrip;

    [Authored, Needed]
    private ScalableBox m_TrayBox;

    [Authored, Needed]
    private UIDirectionalButton m_Fling;

    [Authored, Needed]
    private RodedSprite m_Page;

    /// <summary>The name of each page; the switches that choose a page have the same ids.</summary>
    [Authored]
    private List<string> m_PageNames = [];

    [Authored, Needed]
    private ToggleButtonGroup m_PageSwitches;

    [Authored, Needed]
    private RodedSprite m_Cover;

    [Authored, Needed]
    private ScrollItemController m_Pens;

    [Authored]
    private SceneObject m_Pen;

    [Authored]
    private List<Color> m_PenColors = [];

    [Authored, Needed]
    private UISlider m_Size;

    [Authored, Needed]
    private UIButton m_Clean;

    [Authored, Needed]
    private StickerCounter m_Counter;

    [Authored, Needed]
    private RodedAnimatedSprite m_Sparks;

    [Authored, Needed]
    private UIButton m_OpenStory;

    [Authored, Needed]
    private UIButton m_CloseStory;

    [Authored, Needed]
    private UIPanel m_Story;

    [Authored, Needed]
    private LocalizedTextArea m_StoryText;

    /// <summary>The text rolls past once when it opens, so that one sees how long it is.</summary>
    [Authored, Needed]
    private QXVScrollableView m_StoryWindow;

    [Authored, Needed]
    private ToggleButtonGroup m_Languages;

    [Authored]
    private List<string> m_LanguageIds = [];

    private readonly List<DroppedItem> _stickers = [];
    private TransformableController _last;
    private float _nearest;
    private float _width;
    private ILocalizationService _language;

    /// <summary>How many are on the page.</summary>
    public int StickerCount => _stickers.Count;

    public override void OnNotify(ISubject subject, object argument)
    {
        switch (subject)
        {
            case ToggleButtonGroup group when argument is int id && group == m_PageSwitches:
                m_Page.SwitchSprite(m_PageNames[id]);
                break;
            case ToggleButtonGroup when argument is int id && _language is not null:
                _language.Locale = Locale.Parse(m_LanguageIds[id]);
                break;
            case UISlider when argument is float size && Alive(_last):
                _last.SetTransformableScale(size);
                break;
            case TransformableController sticker when argument is TransformableTouchStates state:
                OnStickerTouched(sticker, state);
                break;
            default:
                base.OnNotify(subject, argument);
                break;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        var assets = ScrollItemAssetManager.Instance;
        assets.UseDefaultLoadDropItem = false;
        assets.OnLoadedDropItem += MakeSticker;
        for (var i = 0; i < m_Count; i++)
        {
            var name = m_Atlas.Sprites[i % m_Atlas.SpriteCount];
            var entry = AddEntry<DraggableScrollDataItem>(m_Tray.InitialScrollData, $"{name} {i + 1}");
            entry.ToBeDisplayed = MakePicture(name, entry.Transform);
            entry.ToBeDisplayed.AddComponent<BoxCollider>().Size = new Vector3(EntrySize, EntrySize, 0.1f) / SizeInTray;
        }
        for (var i = 0; i < m_PenColors.Count; i++)
        {
            var entry = AddEntry<ScrollDataItem>(m_Pens.InitialScrollData, i.ToString(System.Globalization.CultureInfo.InvariantCulture));
            entry.ToBeDisplayed = Instantiate(m_Pen, entry.Transform);
            entry.ToBeDisplayed.GetComponentInChildren<RodedSprite>(includeInactive: true).Color = m_PenColors[i];
        }
        m_Tray.CurrentScrollBehaviour = new ClampedMomentumScrollBehaviour(m_Tray) { MaxVelocity = FlingSpeed };
        m_Sparks.AnimationComplete += static (sparks, _) => sparks.SceneObject.SetActive(false);
        m_Fling.ButtonLeft.ButtonDownResponse += FlingBack;
        m_Fling.ButtonRight.ButtonDownResponse += FlingOn;
        m_Clean.ButtonFiredResponse += Clean;
        m_OpenStory.ButtonFiredResponse += OpenStory;
        m_CloseStory.ButtonFiredResponse += CloseStory;
        if (CoreServices.TryGet(out _language))
        {
            _language.LocaleUpdated += OnLocaleUpdated;
        }
    }

    protected override void OnFirstFrame()
    {
        base.OnFirstFrame();
        m_PageSwitches.SetActiveButton(0);
        m_Languages.SetActiveButton(Math.Max(0, m_LanguageIds.IndexOf(_language?.Locale?.ID)));
    }

    protected override void OnFrame()
    {
        if (CameraManager.Instance?.GUICamera is { } camera && camera.Aspect * camera.OrthographicSize * 2 is var width && width != _width)
        {
            _width = width;
            // When all that keeps to an edge of the screen has gone there.
            DelayCall.ByOneFrame(FitToScreen);
        }
    }

    protected override void OnDestroyed()
    {
        if (ScrollItemAssetManager.Existing is { } assets)
        {
            assets.OnLoadedDropItem -= MakeSticker;
        }
        if (_language is not null)
        {
            _language.LocaleUpdated -= OnLocaleUpdated;
        }
        base.OnDestroyed();
    }

    protected override void OnItemTouchTap(ItemContainer container)
    {
        if (container.ScrollController != m_Tray)
        {
            m_Pens.ScrollTo(m_Pens.ScrollVelocity, container.ItemID, true, false);
            return;
        }
        var room = m_Page.MeshRenderer.Bounds;
        var sticker = PutDown(container.ItemID, container.Transform.Position);
        var place = new Vector3(room.Center.X + SharedRandom.Range(-0.4f, 0.4f) * room.Size.X, room.Center.Y + SharedRandom.Range(-0.34f, 0.34f) * room.Size.Y, sticker.Transform.Position.Z);
        sticker.Transform.TweenPosition(place, 0.45f).WithEase(Ease.OutBack).InRealTime().OnCompleted(() => Sparkle(place));
        Play("ZARQ_UI_TreatThrow");
    }

    protected override void OnItemTouchDrop(ItemContainer container)
    {
        var place = container.Transform.Position;
        if (IsOnPage(place))
        {
            PutDown(container.ItemID, place);
            Sparkle(place);
        }
        else
        {
            Play("ZARQ_UI_RequestOut");
        }
    }

    protected override void OnScrollSelectItem(ScrollDataItem item)
    {
        // Stickers are chosen by nobody; pens are by where they stand.
        if (Alive(item) && item is not DraggableScrollDataItem && int.TryParse(item.ItemID, out var pen))
        {
            Tweens.Kill(m_Cover);
            Tweens.To(() => m_Cover.Color, color => m_Cover.Color = color, m_PenColors[pen], 0.25f).WithTarget(m_Cover).InRealTime();
        }
    }

    private T AddEntry<T>(ScrollData list, string id) where T : ScrollDataItem
    {
        var entry = new SceneObject(id, list.Transform) { Layer = SceneObject.Layer }.AddComponent<T>();
        entry.ItemID = id;
        return entry;
    }

    private SceneObject MakePicture(string name, Transform parent)
    {
        var picture = new SceneObject(name, parent, active: false) { Layer = SceneObject.Layer };
        picture.Transform.LocalScale = new Vector3(SizeInTray, SizeInTray, 1);
        var sprite = picture.AddComponent<RodedSprite>();
        (sprite.AtlasData, sprite.CurrentSprite) = (m_Atlas, name);
        return picture;
    }

    // An entry is called by its picture and its number.
    private void MakeSticker(string itemID, ref SceneObject made)
    {
        made = MakePicture(itemID[..itemID.LastIndexOf(' ')], null);
        made.Transform.LocalScale = Vector3.One;
        made.AddComponent<BoxCollider>().Size = new Vector3(EntrySize, EntrySize, 0.001f);
        made.SetActive(true);
    }

    private DroppedItem PutDown(string itemID, Vector3 place)
    {
        if (_stickers.Count == MostStickers)
        {
            TakeAway(_stickers[0]);
        }
        var thing = new SceneObject("Sticker", m_Page.Transform) { Layer = SceneObject.Layer };
        thing.Transform.Position = place;
        var sticker = thing.AddComponent<DroppedItem>();
        sticker.LoadDropItem(itemID, null);
        // Each sticker can be touched, also those that lie in front of others.
        var moved = thing.GetComponent<TransformableController>();
        moved.RegisterObserver(this);
        moved.SetTransformableScale(m_Size.CurrentValue);
        _stickers.Add(sticker);
        m_Counter.UpdateView(_stickers.Count);
        BringToFront(moved);
        return sticker;
    }

    private void OnStickerTouched(TransformableController sticker, TransformableTouchStates state)
    {
        switch (state)
        {
            case TransformableTouchStates.TouchStart:
                BringToFront(sticker);
                Play("ZARQ_Paint_PaintSelect");
                break;
            case TransformableTouchStates.TouchEnd when IsOnPage(sticker.Transform.Position):
                Play("ZARQ_Paint_PaintOn");
                break;
            case TransformableTouchStates.TouchEnd:
                TakeAway(sticker.GetComponent<DroppedItem>());
                Play("ZARQ_UI_RequestOut");
                break;
        }
    }

    private void BringToFront(TransformableController sticker)
    {
        _last = sticker;
        _nearest += Layer;
        var place = sticker.Transform.LocalPosition;
        sticker.Transform.LocalPosition = place with { Z = -_nearest };
        if (_nearest > 1)
        {
            // All over again, before they come as near as the buttons.
            _nearest = 0;
            _stickers.Sort(static (a, b) => b.Transform.LocalPosition.Z.CompareTo(a.Transform.LocalPosition.Z));
            foreach (var other in _stickers)
            {
                _nearest += Layer;
                other.Transform.LocalPosition = other.Transform.LocalPosition with { Z = -_nearest };
            }
        }
    }

    private void TakeAway(DroppedItem sticker)
    {
        _stickers.Remove(sticker);
        m_Counter.UpdateView(_stickers.Count);
        sticker.GetComponent<TransformableController>().IsEnabled = false;
        sticker.Transform.TweenScale(0.01f, 0.2f).WithEase(Ease.InBack).InRealTime().OnCompleted(() => Destroy(sticker.SceneObject));
    }

    private void Clean()
    {
        while (_stickers.Count > 0)
        {
            TakeAway(_stickers[^1]);
        }
    }

    private bool IsOnPage(Vector3 place)
    {
        var room = m_Page.MeshRenderer.Bounds;
        return room.Contains(place with { Z = room.Center.Z });
    }

    private void Sparkle(Vector3 place)
    {
        m_Sparks.Transform.Position = place with { Z = m_Sparks.Transform.Position.Z };
        m_Sparks.SceneObject.SetActive(true);
        m_Sparks.Play(0);
        Play("ZARQ_Paint_PaintOn");
    }

    private void FlingBack() => Fling(FlingSpeed);

    private void FlingOn() => Fling(-FlingSpeed);

    private void Fling(float speed) => (m_Tray.CurrentScrollBehaviour as MomentumScrollBehaviour)?.ScrollAtMomemtumVelocity(speed);

    private void OpenStory()
    {
        m_Story.Show(true, false, true);
        m_StoryWindow.DoScrollUp();
    }

    private void CloseStory() => m_Story.Hide(true, false, true);

    private void OnLocaleUpdated(Locale locale) => m_StoryText.SetText(LocalizedTextUtility.GetLocalizedText(m_StoryText.LocalizedKey, m_StoryText.DefaultText));

    private void FitToScreen()
    {
        if (!Alive(this))
        {
            return;
        }
        m_TrayBox.UpdateBoxSize(_width);
        var strip = m_TrayStrip.GetComponent<BoxCollider>();
        strip.Size = strip.Size with { X = _width };
        m_Tray.ResetScrollController();
        m_Pens.ResetScrollController();
        var clips = Shader.Find("Roded Studios/Clip Height Alpha");
        foreach (var pen in m_Pens.ScrollData.ComponentList)
        {
            foreach (var part in pen.ToBeDisplayed.GetComponentsInChildren<Renderer>(includeInactive: true))
            {
                ClippingBand.Apply(part, clips, m_Pens.BeginClippingPoint.Position.Y, m_Pens.EndClippingPoint.Position.Y);
            }
        }
    }

    private static void Play(string sound) => AudioManager.Instance?.PlayUISFX(sound);
}
