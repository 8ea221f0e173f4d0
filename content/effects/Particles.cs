using Packer;

namespace Content;

/// <summary>Small things in the air that look like parts of drawings.</summary>
static class Particles
{
    /// <param name="shapes">Each a drawing and its part: "effects/puff-1".</param>
    public static ParticleSystem Add(Workbench bench, SceneObject on, params ReadOnlySpan<string> shapes)
    {
        ParticleRenderer renderer = Author.Add<ParticleRenderer>(on);
        (renderer.SharedMaterial, renderer.Shapes) = (bench.Paper, new Mesh[shapes.Length]);
        for (int i = 0; i < shapes.Length; i++)
        {
            string[] place = shapes[i].Split('/');
            renderer.Shapes[i] = bench.Whole(bench.Drawing(place[0])[place[1]])!;
        }
        return Author.Add<ParticleSystem>(on);
    }

    /// <summary>Adds a system that throws so many particles at once, whenever somebody plays it.</summary>
    public static ParticleSystem AddBurst(Workbench bench, SceneObject on, int count, params ReadOnlySpan<string> shapes)
    {
        ParticleSystem system = Add(bench, on, shapes);
        system.Rate = 0;
        system.Bursts = [new(0, count)];
        system.Duration = 0.1f;
        system.Loops = false;
        system.PlaysOnWake = false;
        return system;
    }

    /// <summary>Lets particles move with that object, wherever their source goes.</summary>
    public static ParticleSystem In(this ParticleSystem system, SceneObject space)
    {
        (system.Space, system.CustomSpace) = (ParticleSpace.Custom, space.Transform);
        return system;
    }
}
