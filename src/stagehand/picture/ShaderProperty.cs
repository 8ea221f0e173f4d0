using System.Collections.Concurrent;

namespace Stagehand;

/// <summary>
/// The names of shader properties as small numbers, so that nothing compares texts while it draws. A name has the same
/// number as long as the program runs.
/// </summary>
public static class ShaderProperty
{
    static readonly ConcurrentDictionary<string, int> s_Ids = new();
    static int s_Last;

    /// <summary>The colour that everything a mesh shows is multiplied with. Every shader has it.</summary>
    public static readonly int Color = Id("_Color");
    public static readonly int MainTexture = Id("_MainTex");
    public static readonly int StencilReference = Id("_Ref");
    public static readonly int StencilReadMask = Id("_ReadMask");
    public static readonly int StencilWriteMask = Id("_WriteMask");

    public static int Id(string name) => s_Ids.GetOrAdd(name, static _ => Interlocked.Increment(ref s_Last));

    /// <summary>The name that has this number; empty where none has it.</summary>
    public static string NameOf(int id) => s_Ids.FirstOrDefault(pair => pair.Value == id).Key ?? "";
}
