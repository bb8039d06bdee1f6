using System;
using System.Collections.Generic;
using Engine;

namespace Roded.UI;

/// <summary>
/// Keeps one of several event systems enabled. An overlay activates its own, and when it closes, the one before it takes over again.
/// </summary>
public static class InputSystemHandler
{
    private static readonly Dictionary<string, IInputSystemController> _registeredInputSystems = new(StringComparer.Ordinal);

    // Used when no other is left.
    private static IInputSystemController _defaultInputSystem;

    // The one on top is at work. Those below may be gone by the time it is their turn.
    private static readonly Stack<string> _idStack = new();

    /// <summary>Null when none is at work.</summary>
    public static string CurrentSystemId => _idStack.TryPeek(out var id) ? id : null;

    /// <summary>The first one stays the default.</summary>
    public static void RegisterDefaultSystem(IInputSystemController controller)
    {
        if (Alive(_defaultInputSystem) || IsRegistered(controller))
        {
            return;
        }
        Note($"Registering new defaultInputSystem, '{controller.Id}'.");
        Disable(CurrentSystemId);
        _registeredInputSystems.Add(controller.Id, controller);
        _defaultInputSystem = controller;
        EnableDefault();
    }

    public static void RegisterSystem(IInputSystemController controller, bool activeOnRegistered)
    {
        if (string.IsNullOrEmpty(controller.Id) || IsRegistered(controller))
        {
            EngineLog.Error($"Attempting to register the existing ID, {controller.Id}, or the existing systemcontroller is already registered.");
            return;
        }
        Note($"Adding new input system to be managed. New system id is '{controller.Id}' and its actuveOnRegisted value is... {activeOnRegistered}");
        _registeredInputSystems.Add(controller.Id, controller);
        if (activeOnRegistered)
        {
            ActivateSystem(controller.Id);
        }
        else
        {
            controller.DisableInputSystem();
        }
    }

    public static void DeregisterSystem(string id)
    {
        if (id is not null && _registeredInputSystems.TryGetValue(id, out var controller))
        {
            DeregisterSystem(controller);
        }
    }

    public static void DeregisterSystem(IInputSystemController controller)
    {
        var id = controller.Id;
        // Another one may have been refused under the same name.
        if (id is null || !_registeredInputSystems.TryGetValue(id, out var registered) || registered != controller)
        {
            return;
        }
        Note($"Deregistering input system '{id}'.");
        // First of all: its name may stand in the stack once more.
        _registeredInputSystems.Remove(id);
        if (CurrentSystemId == id)
        {
            _idStack.Pop();
            controller.DisableInputSystem();
            ReturnToPrevious();
        }
    }

    public static void ActivateSystem(string id)
    {
        if (id is null || !_registeredInputSystems.TryGetValue(id, out var controller) || CurrentSystemId == id)
        {
            return;
        }
        if (CurrentSystemId is { } current)
        {
            Note($"Switching between input systems. Swapping from '{current}' to '{id}'.");
            Disable(current);
        }
        controller.EnableInputSystem();
        _idStack.Push(id);
    }

    /// <summary>Gives the input back to the system that had it before.</summary>
    public static void DeactivateCurrentSystem()
    {
        if (_idStack.TryPop(out var id))
        {
            Disable(id);
            ReturnToPrevious();
        }
    }

    public static void DisableCurrentSystemAndEnableDefault()
    {
        Disable(CurrentSystemId);
        _idStack.Clear();
        EnableDefault();
    }

    private static bool IsRegistered(IInputSystemController controller)
        => _registeredInputSystems.ContainsKey(controller.Id) || _registeredInputSystems.ContainsValue(controller);

    private static void ReturnToPrevious()
    {
        while (_idStack.TryPeek(out var id))
        {
            if (_registeredInputSystems.TryGetValue(id, out var controller))
            {
                controller.EnableInputSystem();
                return;
            }
            _idStack.Pop();
        }
        if (Alive(_defaultInputSystem))
        {
            EnableDefault();
        }
    }

    private static void EnableDefault()
    {
        _defaultInputSystem.EnableInputSystem();
        _idStack.Push(_defaultInputSystem.Id);
    }

    private static void Disable(string id)
    {
        if (!string.IsNullOrEmpty(id) && _registeredInputSystems.TryGetValue(id, out var controller))
        {
            controller.DisableInputSystem();
        }
    }

    private static void Note(string text)
    {
        if (Debugging.BuildInfo.IsDevelopmentBuild)
        {
            EngineLog.Info(text);
        }
    }
}
