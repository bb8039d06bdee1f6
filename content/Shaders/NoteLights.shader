// Bulbs in the colour of the last note. Its plate says which: from 0.2 for the seventh up to 0.85 for the first, and 1 for none.
like Sculpt
float _GradientRamp 1

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    float r = _GradientRamp;
    vec3 note = r > 0.81 ? vec3(0.37, 0.82, 0.27) : r > 0.72 ? vec3(0.95, 0.34, 0.30) : r > 0.62 ? vec3(0.25, 0.64, 0.94) : r > 0.54 ? vec3(1.0, 0.62, 0.23)
        : r > 0.44 ? vec3(1.0, 0.82, 0.24) : r > 0.29 ? vec3(0.63, 0.42, 0.94) : vec3(1.0, 0.53, 0.71);
    float lit = 1.0 - step(0.95, r);
    s.color = mix(s.color, note, lit);
    s.glow = max(s.glow, toLight(note) * lit * 0.4);
}
