/*
 * Shows a card with its parts filled, a card whose title and description are too long for one
 * line, and a card with its own padding. It keeps no state, and the button has no press handler.
 */
import { Button } from '@/components/ui/button';
import {
  Card,
  CardContent,
  CardDescription,
  CardFooter,
  CardHeader,
  CardTitle,
} from '@/components/ui/card';
import { Typography } from '@/components/ui/typography';
import { LONG_CHINESE, LONG_ENGLISH } from './long-texts';
import { State } from './state-section';

/**
 * The `!` in `p-4!` marks the class as important, so it wins over padding classes without that
 * mark. On the default scale 4 steps are 4 × 4 = 16, the number in the text.
 */
export function CardStates() {
  return (
    <>
      <State name="All parts">
        <Card>
          <CardHeader>
            <CardTitle>Title</CardTitle>
            <CardDescription>Description</CardDescription>
          </CardHeader>
          <CardContent>
            <Typography type="body-sm">Content</Typography>
          </CardContent>
          <CardFooter>
            <Button className="flex-1">Action</Button>
          </CardFooter>
        </Card>
      </State>
      <State name="Long texts">
        <Card>
          <CardHeader>
            <CardTitle>{LONG_ENGLISH}</CardTitle>
            <CardDescription>{LONG_CHINESE}</CardDescription>
          </CardHeader>
        </Card>
      </State>
      <State name="Tighter padding">
        <Card className="p-4!">
          <Typography type="body-sm">16 on each side</Typography>
        </Card>
      </State>
    </>
  );
}
