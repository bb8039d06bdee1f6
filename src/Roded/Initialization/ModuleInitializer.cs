using System;
using System.Collections.Generic;
using System.Diagnostics.CodeAnalysis;
using System.Linq;
using Engine;

namespace Roded.Initialization;

/// <summary>Starts one module of the framework, after those on which it depends.</summary>
public abstract class ModuleInitializer : ScriptableInitializer
{
    public List<ModuleInitializer> Dependencies = [];

    public override bool IsInitialized => base.IsInitialized && IsModuleInitialized();

    protected virtual bool IsEnabled => true;

    /// <summary>Starts the module. Must call OnSuccess or OnFailure; an exception counts as a failure.</summary>
    protected abstract void InitializeModule();

    /// <summary>Whether that work still holds.</summary>
    protected abstract bool IsModuleInitialized();

    public override void Initialize()
    {
        try
        {
            TryInitialize();
        }
        catch (Exception exception)
        {
            if (HaltOnFailure)
            {
                EngineLog.Exception(exception, this);
            }
            else
            {
                // The module's own message needs no stack trace.
                EngineLog.Warning(exception is ApplicationException ? exception.Message : exception.ToString(), this);
            }
            OnFailure();
        }
    }

    /// <summary>Leaves <see cref="InitializeModule"/> with a reason for the log.</summary>
    [DoesNotReturn]
    protected void Fail(string reason)
        => throw new ApplicationException(string.IsNullOrEmpty(reason) ? GetType().Name : $"{GetType().Name}: {reason}");

    private void TryInitialize()
    {
        var missing = (Dependencies ?? []).Where(static module => Alive(module) && !module.IsInitialized).Select(static module => module.GetType().Name).ToArray();
        if (missing.Length > 0)
        {
            Fail($"Uninitialized dependencies ({string.Join(", ", missing)}).");
        }
        if (IsInitialized)
        {
            OnSuccess();
            return;
        }
        if (!IsEnabled)
        {
            Fail("Module is disabled.");
        }
        InitializeModule();
    }
}

/// <summary>Starts a module with settings of its own. If the framework's settings have none for it, their defaults are used.</summary>
public abstract class ModuleInitializer<T> : ModuleInitializer where T : ModuleSettings, new()
{
    public T Settings { get; private set; }

    protected override bool IsEnabled => IsModuleEnabled(Settings, defaultValue: true);

    protected override void OnAssetDisabled()
    {
        base.OnAssetDisabled();
        Settings = null;
    }

    protected override void OnAssetEnabled()
    {
        base.OnAssetEnabled();
        Settings = FrameworkSettings.Find<T>();
    }

    private static bool IsModuleEnabled(ModuleSettings settings, bool defaultValue) => Alive(settings) ? settings.IsEnabled : defaultValue;
}
