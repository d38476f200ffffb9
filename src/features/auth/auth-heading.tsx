import { Typography } from '@/components/ui/typography';

/** What a sign-in screen asks for, and a line that says why. */
export function AuthHeading({ title, description }: { title: string; description?: string }) {
  return (
    <>
      <Typography className="text-2xl text-foreground" role="heading" weight="bold">
        {title}
      </Typography>
      {description && (
        <Typography className="mt-2 text-sm text-muted-foreground">{description}</Typography>
      )}
    </>
  );
}
