// Clay with a little sugar on it: it can be found in the dark, and every other second a glint runs over it.
like Clay
float _AmbientInfluence 1
// Red stripes run round a stick of sugar like a screw: so many to a metre.
float _Stripes 0

surface:
void surface(inout Surface s)
{
    float turn = fract((v_local.y + v_local.x * 0.8 + v_local.z * 0.4) * _Stripes);
    s.color *= mix(vec3(1.0), vec3(0.91, 0.2, 0.3), smoothstep(0.46, 0.5, turn) * (1.0 - smoothstep(0.96, 1.0, turn)));
    likeSurface(s);
    // Those in the world glint one after the other. In the display, where a metre is a hundred units, the way there is too long.
    bool isLarge = length(dFdx(v_world)) > 4.0 * length(dFdx(v_local));
    float band = fract(u_time * 0.45 + (isLarge ? 0.0 : dot(v_world, vec3(0.13, 0.0, 0.09))));
    float away = abs(v_local.x + v_local.y * 0.5 - mix(-1.4, 3.2, band));
    s.color = mix(s.color, vec3(1.0, 0.99, 0.93), (1.0 - smoothstep(0.05, 0.14, away)) * 0.6);
    s.glow += toLight(s.color) * 0.1 * (1.0 - _AmbientInfluence);
}
