// Cut crystal. Each of its planes has a value of its own, which changes with the view; behind it one sees the edges of those on the far side,
// which glide when the camera moves. Light comes through where the lamp is behind, and the edges split a little of it.
// "to" holds how far a place is from the left, right, lower and upper edge of its plane, as shares of the plane; 1 where there is none.
// "pixel" is the part of it that a pixel covers. What is clouded is not quite "clear" (0 to 1). "open" dims what the surface throws back.
vec3 crystal(vec3 seen, vec3 n, vec3 d, vec4 to, vec4 pixel, float clear, vec3 open) {
    vec3 air = open * min(0.6 * _SunColor.rgb + 0.45 * _SkyLight.rgb, 1.0);
    float facing = max(-dot(d, n), 0.0), grazing = 1 - facing;
    vec3 thrown = reflect(d, n);
    pixel = max(pixel, 1e-5);
    // Two borders between planes on the far side. The flatter one looks into the crystal, the further they move.
    vec3 across = normalize(vec3(n.z, 0.001, -n.x));
    float aside = dot(d, across) / (0.4 + facing), side = to.x - to.y, up = to.z - to.w;
    float first = side * 0.5 + aside * 0.8 + up * 0.22 + n.y * 0.3;
    float second = side * 0.35 - aside * 0.7 - up * 0.42 + n.x * 0.35;
    float soft = 0.5 * (pixel.x + pixel.y + pixel.z + pixel.w) + 0.02;
    float behind = 0.55 * smoothstep(-soft, soft, first) + 0.45 * smoothstep(-soft, soft, second);
    // The sky that a plane throws back, and the light that comes through from behind, most where the crystal is thin.
    float sky = smoothstep(-0.3, 0.9, thrown.y);
    float through = smoothstep(-0.4, 1.0, dot(normalize(d - 0.6 * n), _SunDirection.xyz));
    float thin = 1 - smoothstep(0.0, 0.45, min(min(to.x, to.y), min(to.z, to.w)));
    float value = 0.08 + 0.36 * behind + 0.28 * sky + 0.34 * through + 0.16 * thin;
    vec3 deep = seen * mix(vec3(0.4), 0.24 + 0.62 * seen, clear), lit = seen * mix(1.75, 1.25, clear) + 0.14 * clear * air;
    vec3 result = mix(deep, lit, value);
    result += (0.25 * air + 0.75 * seen) * 0.3 * grazing * grazing;
    // A plane that mirrors the sun flashes as a whole.
    result += (0.4 * open + 0.6 * seen) * _SunColor.rgb * 0.5 * smoothstep(0.86, 0.95, dot(thrown, _SunDirection.xyz));
    // Edges are worn to a thin, bright band. It is as wide as suits the plane, never less than a pixel, and red and blue part in it.
    vec4 away = to / pixel;
    float edge = min(min(away.x, away.y), min(away.z, away.w));
    float size = 1 / max(max(pixel.x, pixel.y), max(pixel.z, pixel.w)), width = clamp(size * 0.02 * clear, 0.6, 3.0);
    vec3 band = smoothstep(vec3(width * 1.2 + 0.8), vec3(width * 0.25), edge + width * vec3(-0.3, 0, 0.3));
    result += band * (0.36 * air + 0.34 * seen) * mix(sky * sky, 0.35 + 0.5 * sky, clear) * smoothstep(6.0, 40.0, size);
    // Cut off at white, pale planes would lose their hue and the edges between them.
    float brightest = max(result.r, max(result.g, result.b));
    return result / mix(1.0, max(brightest, 1.0), 0.75);
}
