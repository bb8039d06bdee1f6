using System;
using System.Collections.Generic;
using System.Reflection;
using Engine.Objects;
using Engine.Screen;
using Engine.Tests.Screen;
using Roded.UI;

namespace Roded.Tests.UI;

/// <summary>A canvas with the kit's own event system, on which a finger may slide 10 pixels before it drags.</summary>
public abstract class KitTest : ScreenTest
{
    protected KitTest() : base(typeof(ZUIButton).Assembly)
    {
        Events.ComponentEnabled = false;
        KitEvents = Make<ZUIEventSystem>("KitEvents");
        Frames(1);
    }

    protected ZUIEventSystem KitEvents { get; }

    /// <summary>The events of <see cref="Listen"/> since the last read.</summary>
    protected string Heard
    {
        get
        {
            var heard = string.Join(' ', HeardOnes);
            HeardOnes.Clear();
            return heard;
        }
    }

    protected List<string> HeardOnes { get; } = [];

    /// <summary>With a picture to touch.</summary>
    protected T PutControl<T>(string name = "Control", float x = 0) where T : SceneComponent
        => Put<Image>(name, Canvas.Transform, 200, 100, x).SceneObject.AddComponent<T>();

    protected void Listen(IZUIButton button)
    {
        button.Pressed += _ => HeardOnes.Add("pressed");
        button.Released += _ => HeardOnes.Add("released");
    }

    /// <summary>Fills a field that content would fill.</summary>
    internal static void Fill(object on, string field, object value)
    {
        for (var type = on.GetType(); type is not null; type = type.BaseType)
        {
            if (type.GetField(field, BindingFlags.Instance | BindingFlags.NonPublic | BindingFlags.DeclaredOnly) is { } found)
            {
                found.SetValue(on, value);
                return;
            }
        }
        throw new ArgumentException($"{on.GetType().Name} has no {field}", nameof(field));
    }
}
