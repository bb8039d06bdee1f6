using BenchmarkDotNet.Running;

// dotnet run -c Release --project benchmarks -- --filter "*Motion*"
BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args);
